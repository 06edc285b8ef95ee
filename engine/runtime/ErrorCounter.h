#pragma once

#include "engine/Log.h"

#include <atomic>

namespace engine {

// Counts the errors and exceptions that are logged while it exists.
class ErrorCounter {
public:
    int Count() const { return _count; }

private:
    std::atomic<int> _count = 0;
    LogCopy _copy{[this](const LogEntry& entry) {
        if (entry.Level >= LogLevel::Error)
            ++_count;
    }};
};

} // namespace engine
