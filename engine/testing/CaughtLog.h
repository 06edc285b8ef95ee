#pragma once

#include "engine/Log.h"

#include <string>
#include <utility>

namespace engine::testing {

// Keeps the log's lines from the screen, so that a test can read them: those of the given level and graver
// ones.
class CaughtLog {
public:
    explicit CaughtLog(LogLevel least = LogLevel::Info)
        : _usual(LogOutput::SetSink([this, least](const LogEntry& entry) {
              if (entry.Level >= least)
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
