#pragma once

#include "engine/Log.h"

#include <atomic>

namespace engine {

// Counts the errors and exceptions that are logged while it exists. The lines go on to where they went
// before.
class ErrorCounter {
public:
    ErrorCounter()
        : _next(LogOutput::SetSink([this](const LogEntry& entry) {
              if (entry.Level >= LogLevel::Error)
                  ++_count;
              if (_next)
                  _next(entry);
          }))
    {
    }
    ~ErrorCounter() { LogOutput::SetSink(std::move(_next)); }
    ErrorCounter(const ErrorCounter&) = delete;
    ErrorCounter& operator=(const ErrorCounter&) = delete;

    int Count() const { return _count; }

private:
    std::atomic<int> _count = 0;
    LogOutput::Sink _next;
};

} // namespace engine
