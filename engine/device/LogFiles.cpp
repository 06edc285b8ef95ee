/*
 * Writes log lines to files on a thread of spdlog. Write() stamps and formats a line on the
 * caller's thread, then gives it to the Writer, whose queue leads to RollingFile, which chooses
 * the file. While paused there is no Writer and lines gather in _kept until Resume() passes them
 * on. _mutex guards both _writer and _kept, since any thread may log.
 */
#include "engine/device/LogFiles.h"

#include <algorithm>
#include <cstdio>
#include <fmt/chrono.h>
#include <spdlog/async.h>
#include <spdlog/sinks/base_sink.h>

namespace engine {

namespace {

namespace fs = std::filesystem;
using namespace std::chrono;

// Checked before a line is written, so a file may exceed this by part of its last line.
constexpr std::uintmax_t LargestFile = 1024 * 1024;
constexpr std::uintmax_t LargestFolder = 50 * 1024 * 1024;
// Lies below LargestFolder so that a pruned folder has room to grow before files must go again.
constexpr std::uintmax_t PrunedFolder = 45 * 1024 * 1024;

// More than a stalled disk lets gather in a minute. Beyond it the oldest lines are given up.
constexpr std::size_t LongestQueue = 8192;

// Runs on the library's thread. `line.time` is local time, although its type says system time.
class RollingFile final : public spdlog::sinks::base_sink<spdlog::details::null_mutex> {
public:
    explicit RollingFile(fs::path folder) : _folder(std::move(folder)) {}

private:
    struct Closer {
        void operator()(std::FILE* file) const { std::fclose(file); }
    };

    // Needs no lock, because the pool has a single thread. If the file couldn't be opened the line
    // is dropped, and the next one tries again.
    void sink_it_(const spdlog::details::log_msg& line) override
    {
        const sys_days day = floor<days>(line.time);
        if (_file == nullptr || day != _day || _size >= LargestFile)
            Open(day);
        if (_file != nullptr)
            _size += std::fwrite(line.payload.data(), 1, line.payload.size(), _file.get());
    }
    void flush_() override
    {
        if (_file != nullptr)
            std::fflush(_file.get());
    }

    // Goes on with the file of an earlier run where that isn't full.
    void Open(sys_days day)
    {
        const year_month_day date(day);
        // On the same day the search goes on from the current number, on a new day it starts at 0.
        int number = day == _day ? _number : 0;
        fs::path path;
        do {
            _number = number++;
            path = _folder / fmt::format("{:04}-{:02}-{:02}_{:03}.log", static_cast<int>(date.year()),
                                         static_cast<unsigned>(date.month()),
                                         static_cast<unsigned>(date.day()), _number);
            std::error_code missing;
            // A missing file counts as empty and ends the loop. With a full _000 and a half full
            // _001, _001 is taken.
            _size = fs::file_size(path, missing);
            _size = missing ? 0 : _size;
        } while (_size >= LargestFile);
        _day = day;
        // Appends, so the lines of an earlier run stay.
        _file.reset(std::fopen(path.c_str(), "a"));
    }

    fs::path _folder;
    std::unique_ptr<std::FILE, Closer> _file;
    sys_days _day{};
    int _number = 0;
    std::uintmax_t _size = 0;
};

std::string Format(const LogEntry& entry, LocalDate time)
{
    const hh_mm_ss clock(floor<milliseconds>(time - floor<days>(time)));
    std::string line = fmt::format("[{:02}:{:02}:{:02}.{:03}] [{}] [{}] ", clock.hours().count(),
                                   clock.minutes().count(), clock.seconds().count(),
                                   clock.subseconds().count(), ShortNameOf(entry.Level), entry.Frame);
    if (!entry.Tag.empty())
        line.append("[").append(entry.Tag).append("] ");
    return line.append(entry.Message).append("\n");
}

} // namespace

// The library's queue and thread. Ending them waits until all lines are in the file.
class LogFiles::Writer {
public:
    // The logger refers to the pool only weakly, so the Writer must hold it. As _thread is
    // declared first it is destroyed last, and its end waits for the queue.
    explicit Writer(const fs::path& folder)
        : _thread(std::make_shared<spdlog::details::thread_pool>(LongestQueue, 1)),
          _queue(std::make_shared<spdlog::async_logger>("files", std::make_shared<RollingFile>(folder),
                                                        _thread,
                                                        spdlog::async_overflow_policy::overrun_oldest))
    {
        // Write() gives every line this level, so each is flushed once it is written.
        _queue->flush_on(spdlog::level::info);
    }

    void Write(const Line& line)
    {
        // The text goes as a finished message, not as a format, so braces in it do no harm. The
        // local time is passed as if it were system time, for RollingFile to find the local day.
        _queue->log(spdlog::log_clock::time_point(
                        duration_cast<spdlog::log_clock::duration>(line.Time.time_since_epoch())),
                    spdlog::source_loc{}, spdlog::level::info, line.Text);
    }

private:
    std::shared_ptr<spdlog::details::thread_pool> _thread;
    std::shared_ptr<spdlog::async_logger> _queue;
};

LogFiles::LogFiles(fs::path folder, const Clock& clock) : _folder(std::move(folder)), _clock(clock)
{
    std::error_code error;
    fs::create_directories(_folder, error);
    Resume();
}

// _copy is declared last and therefore ends first: no line arrives once _writer is being
// destroyed.
LogFiles::~LogFiles() = default;

void LogFiles::Write(const LogEntry& entry)
{
    // Stamped before it is queued or kept, so a line written during a pause shows when it was
    // logged, not when it was resumed.
    Line line{.Time = _clock.ToLocal(_clock.Now())};
    line.Text = Format(entry, line.Time);
    const std::scoped_lock lock(_mutex);
    if (_writer != nullptr)
        _writer->Write(line);
    else
        _kept.push_back(std::move(line));
}

void LogFiles::Pause()
{
    std::unique_ptr<Writer> ended;
    const std::scoped_lock lock(_mutex);
    // `ended` is destroyed after the lock, so other threads can log while it waits for the disk.
    std::swap(ended, _writer);
}

void LogFiles::Resume()
{
    // Held until the kept lines are queued, so that a new line can't overtake them.
    const std::scoped_lock lock(_mutex);
    if (_writer == nullptr)
        _writer = std::make_unique<Writer>(_folder);
    for (const Line& line : std::exchange(_kept, {}))
        _writer->Write(line);
}

void LogFiles::Prune() const
{
    struct File {
        fs::file_time_type Time;
        fs::path Path;
        std::uintmax_t Size;
    };
    std::vector<File> files;
    std::uintmax_t total = 0;
    std::error_code ignored;
    for (const fs::directory_entry& entry : fs::directory_iterator(_folder, ignored)) {
        if (!entry.is_regular_file(ignored))
            continue;
        files.push_back({entry.last_write_time(ignored), entry.path(), entry.file_size(ignored)});
        total += files.back().Size;
    }
    // With files of 29, 10, 10 and 5 MB the total is 54. If a file of 10 is the oldest, 44 remain
    // and the loop ends.
    if (total < LargestFolder)
        return;
    std::ranges::sort(files, {}, &File::Time);
    for (const File& file : files) {
        if (total < PrunedFolder)
            break;
        fs::remove(file.Path, ignored);
        total -= file.Size;
    }
}

} // namespace engine
