#pragma once

#include <exception>
#include <functional>
#include <string>
#include <string_view>

#include <fmt/format.h>

namespace engine {

enum class LogLevel { Debug, Info, Warning, Error, Exception };
enum class LogSource { Engine, Game };

// As a written line of the log has it: "D", "I", "W", "E" or "Ex".
std::string_view ShortNameOf(LogLevel level);

struct LogEntry {
    LogLevel Level;
    std::string_view Tag;
    std::string_view Message;
    // -1 for lines that weren't logged by the main thread.
    int Frame;
    LogSource Source;
};

// The log's destination. By default, warnings and worse go to the standard error stream.
class LogOutput {
public:
    using Sink = std::function<void(const LogEntry&)>;
    // Returns the previous sink. A sink is called by one thread at a time.
    static Sink SetSink(Sink sink);
    // Lines below this level are dropped before they are formatted.
    static void SetMinimumLevel(LogLevel level);

    static bool IsWanted(LogLevel level);
    static void Write(LogLevel level, LogSource source, std::string_view tag, std::string_view message);
};

// Gets every line in addition to the sink, until it is destroyed.
class LogCopy {
public:
    explicit LogCopy(LogOutput::Sink write);
    ~LogCopy();
    LogCopy(const LogCopy&) = delete;
    LogCopy& operator=(const LogCopy&) = delete;

private:
    friend class LogOutput;

    LogOutput::Sink _write;
};

// Writes to the log, from any thread. With one argument the line has no tag; with more, they are the tag, the
// format and its arguments.
template <LogSource source> class LogFacade {
public:
    static void D(std::string_view message) { Write(LogLevel::Debug, {}, message); }
    static void I(std::string_view message) { Write(LogLevel::Info, {}, message); }
    static void W(std::string_view message) { Write(LogLevel::Warning, {}, message); }
    static void E(std::string_view message) { Write(LogLevel::Error, {}, message); }
    static void Ex(const std::exception& error) { Ex({}, error); }

    static void D(std::string_view tag, std::string_view message) { Write(LogLevel::Debug, tag, message); }
    template <class First, class... Rest>
    static void D(std::string_view tag, fmt::format_string<First, Rest...> message, First&& first,
                  Rest&&... rest)
    {
        Format(LogLevel::Debug, tag, message, fmt::make_format_args(first, rest...));
    }
    static void I(std::string_view tag, std::string_view message) { Write(LogLevel::Info, tag, message); }
    template <class First, class... Rest>
    static void I(std::string_view tag, fmt::format_string<First, Rest...> message, First&& first,
                  Rest&&... rest)
    {
        Format(LogLevel::Info, tag, message, fmt::make_format_args(first, rest...));
    }
    static void W(std::string_view tag, std::string_view message) { Write(LogLevel::Warning, tag, message); }
    template <class First, class... Rest>
    static void W(std::string_view tag, fmt::format_string<First, Rest...> message, First&& first,
                  Rest&&... rest)
    {
        Format(LogLevel::Warning, tag, message, fmt::make_format_args(first, rest...));
    }
    static void E(std::string_view tag, std::string_view message) { Write(LogLevel::Error, tag, message); }
    template <class First, class... Rest>
    static void E(std::string_view tag, fmt::format_string<First, Rest...> message, First&& first,
                  Rest&&... rest)
    {
        Format(LogLevel::Error, tag, message, fmt::make_format_args(first, rest...));
    }
    static void Ex(std::string_view tag, const std::exception& error)
    {
        Write(LogLevel::Exception, tag, std::string_view(error.what()));
    }

private:
    static void Write(LogLevel level, std::string_view tag, std::string_view message)
    {
        LogOutput::Write(level, source, tag, message);
    }
    static void Format(LogLevel level, std::string_view tag, fmt::string_view message, fmt::format_args args)
    {
        if (LogOutput::IsWanted(level))
            LogOutput::Write(level, source, tag, fmt::vformat(message, args));
    }
};

using Log = LogFacade<LogSource::Engine>;

} // namespace engine

namespace game {

using Log = engine::LogFacade<engine::LogSource::Game>;

} // namespace game
