/*
 * Keeps a crash report ready in static memory and writes it from a signal handler. The constructor
 * fixes the path and installs the handler, SetFact() and Note() refresh the buffers while the game
 * runs, and on a signal WriteReport() appends title, facts, last lines and call stack to the file.
 * All of this goes through the one global `report`, which the handler reaches without an object.
 * The destructor puts the former handlers back.
 */
#include "engine/device/CrashReport.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <csignal>
#include <ctime>
#include <execinfo.h>
#include <fcntl.h>
#include <fmt/chrono.h>
#include <unistd.h>

namespace engine {

namespace {

// After a crash nothing may be allocated or locked, so everything lies ready here.
template <std::size_t Size> struct Text {
    std::array<char, Size> Characters;
    std::size_t Length = 0;

    // Text beyond Size is cut off. No zero is added at the end: Length alone tells Write() where
    // to stop.
    void Set(std::string_view text)
    {
        Length = std::min(text.size(), Size);
        std::copy_n(text.data(), Length, Characters.data());
    }
    void Write(int file) const
    {
        [[maybe_unused]] const ssize_t written = write(file, Characters.data(), Length);
    }
};

constexpr std::array Signals{SIGSEGV, SIGBUS, SIGILL, SIGFPE, SIGABRT};

struct Report {
    std::array<char, 4096> Path{};
    Text<4096> Facts;
    std::array<Text<256>, 64> Lines;
    // Counts all lines since the constructor ran, not only the kept ones. Its remainder by 64 is
    // the next slot in Lines.
    std::atomic<std::size_t> LineCount = 0;
    std::array<struct sigaction, Signals.size()> UsualActions;
    // The signal handler has a stack of its own, because the usual one can't be used after a stack overflow.
    std::array<char, 65536> Stack;
};

Report report;

void WriteReport(int signal)
{
    const int file = open(report.Path.data(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0644);
    if (file < 0)
        return;
    Text<64> title;
    title.Set("Signal 00\n");
    // The digits are set by hand, because formatting could allocate. Two are enough for the
    // numbers in Signals: 11 gives '1' and '1'.
    title.Characters[7] = static_cast<char>('0' + signal / 10);
    title.Characters[8] = static_cast<char>('0' + signal % 10);
    title.Write(file);
    report.Facts.Write(file);

    const std::size_t count = report.LineCount;
    for (std::size_t i = count - std::min(count, report.Lines.size()); i < count; ++i)
        report.Lines[i % report.Lines.size()].Write(file);

    std::array<void*, 64> calls;
    backtrace_symbols_fd(calls.data(), backtrace(calls.data(), calls.size()), file);
    close(file);
}

void OnSignal(int signal)
{
    WriteReport(signal);
    // Restore the previous handlers: the crash then happens again and ends the program as usual.
    for (std::size_t i = 0; i < Signals.size(); ++i)
        sigaction(Signals[i], &report.UsualActions[i], nullptr);
}

} // namespace

CrashReport::CrashReport(const std::filesystem::path& folder)
    : _copy([this](const LogEntry& entry) {
          // The engine's own lines would push out what the game did.
          if (entry.Source == LogSource::Game && entry.Level >= LogLevel::Info)
              Note(fmt::format("[{}] [{}] [{}] {}", ShortNameOf(entry.Level), entry.Frame, entry.Tag,
                               entry.Message));
      })
{
    const std::time_t now = std::time(nullptr);
    const std::string path = folder / fmt::format("crash_{:%Y-%m-%d_%H-%M-%S}.txt", fmt::localtime(now));
    // The last character of Path is never written and stays zero, so even a path that is too long
    // ends properly.
    std::copy_n(path.c_str(), std::min(path.size() + 1, report.Path.size() - 1), report.Path.data());
    report.LineCount = 0;
    report.Facts.Length = 0;

    // The first call loads a library, which a crash couldn't.
    std::array<void*, 1> calls;
    backtrace(calls.data(), calls.size());

    const stack_t stack{.ss_sp = report.Stack.data(), .ss_flags = 0, .ss_size = report.Stack.size()};
    stack_t known;
    if (sigaltstack(nullptr, &known) == 0 && known.ss_flags & SS_DISABLE)
        sigaltstack(&stack, nullptr);
    struct sigaction action{};
    action.sa_handler = &OnSignal;
    action.sa_flags = SA_ONSTACK;
    for (std::size_t i = 0; i < Signals.size(); ++i)
        sigaction(Signals[i], &action, &report.UsualActions[i]);
}

CrashReport::~CrashReport()
{
    for (std::size_t i = 0; i < Signals.size(); ++i)
        sigaction(Signals[i], &report.UsualActions[i], nullptr);
}

void CrashReport::SetFact(std::string_view name, std::string_view value)
{
    _facts.insert_or_assign(std::string(name), value);
    std::string text;
    // Each call builds the whole text anew. The map sorts it by name, and a fact that is set again
    // keeps its one line.
    for (const auto& [known, content] : _facts)
        text += fmt::format("{}: {}\n", known, content);
    report.Facts.Set(text);
}

void CrashReport::Note(std::string_view line)
{
    auto& text = report.Lines[report.LineCount % report.Lines.size()];
    // The precision leaves room for the line break: of a line with 1000 ASCII characters, 255 are
    // kept.
    text.Set(fmt::format("{:.{}}\n", line, text.Characters.size() - 1));
    ++report.LineCount;
}

} // namespace engine
