#pragma once

#include "engine/Log.h"

#include <string>
#include <utility>

namespace engine::testing {

// Keeps the log's lines from the screen, so that a test can read them. Only from information upwards.
class CaughtLog {
public:
    CaughtLog()
        : _usual(LogOutput::SetSink([this](const LogEntry& entry) {
              if (entry.Level >= LogLevel::Info)
                  _lines.append(entry.Message).append("\n");
          }))
    {
    }
    ~CaughtLog() { LogOutput::SetSink(std::move(_usual)); }
    CaughtLog(const CaughtLog&) = delete;
    CaughtLog& operator=(const CaughtLog&) = delete;

    // All messages since the last call, a line for each.
    std::string Take() { return std::exchange(_lines, {}); }

private:
    std::string _lines;
    LogOutput::Sink _usual;
};

} // namespace engine::testing
