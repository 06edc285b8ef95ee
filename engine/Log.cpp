/*
 * Hands each line at or above the minimum level to the registered copies, then to the one current
 * sink. A single lock guards both and is held during the calls, so lines from several threads come
 * out one after another. The minimum is atomic, so IsWanted needn't wait for a slow sink.
 */
#include "engine/Log.h"

#include "engine/Time.h"

#include <array>
#include <atomic>
#include <cstdio>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace engine {

namespace {

const std::thread::id mainThread = std::this_thread::get_id();

void WriteToStandardError(const LogEntry& entry)
{
    if (entry.Level >= LogLevel::Warning)
        fmt::print(stderr, "[{}] [{}] [{}] {}\n", ShortNameOf(entry.Level), entry.Frame, entry.Tag,
                   entry.Message);
}

struct State {
    // Recursive, since a sink may call what logs.
    std::recursive_mutex Mutex;
    LogOutput::Sink Sink = &WriteToStandardError;
    std::vector<const LogCopy*> Copies;
    std::atomic<LogLevel> Minimum = LogLevel::Debug;
};

// Never destroyed: static objects may log as they go.
State& Shared()
{
    static auto& state = *new State;
    return state;
}

} // namespace

std::string_view ShortNameOf(LogLevel level)
{
    // In the order of LogLevel, whose value is the index: Warning is 2 and gives "W".
    constexpr std::array<std::string_view, 5> names{"D", "I", "W", "E", "Ex"};
    return names[static_cast<std::size_t>(level)];
}

LogOutput::Sink LogOutput::SetSink(Sink sink)
{
    const std::scoped_lock lock(Shared().Mutex);
    return std::exchange(Shared().Sink, std::move(sink));
}

void LogOutput::SetMinimumLevel(LogLevel level)
{
    Shared().Minimum = level;
}

bool LogOutput::IsWanted(LogLevel level)
{
    return level >= Shared().Minimum;
}

void LogOutput::Write(LogLevel level, LogSource source, std::string_view tag, std::string_view message)
{
    if (!IsWanted(level))
        return;
    const bool isMain = std::this_thread::get_id() == mainThread;
    const std::scoped_lock lock(Shared().Mutex);
    // Tag and message only point to the caller's text, so a sink that keeps an entry must copy
    // them. Other threads get -1 without reading the frame count, a plain int.
    const LogEntry entry{.Level = level,
                         .Tag = tag,
                         .Message = message,
                         .Frame = isMain ? Time::FrameCount() : -1,
                         .Source = source};
    for (const LogCopy* copy : Shared().Copies)
        copy->_write(entry);
    if (Shared().Sink)
        Shared().Sink(entry);
}

LogCopy::LogCopy(LogOutput::Sink write) : _write(std::move(write))
{
    const std::scoped_lock lock(Shared().Mutex);
    Shared().Copies.push_back(this);
}

LogCopy::~LogCopy()
{
    // Waits for a line that another thread is writing, which may be calling this very copy.
    const std::scoped_lock lock(Shared().Mutex);
    std::erase(Shared().Copies, this);
}

} // namespace engine
