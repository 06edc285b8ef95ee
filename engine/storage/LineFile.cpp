/*
 * Passes lines to an asynchronous spdlog logger, whose one thread writes them to a rotating file.
 * LineFile::Write() only fills the queue, and does nothing if the constructor couldn't make the
 * Writer.
 */
#include "engine/storage/LineFile.h"

#include "engine/Log.h"

#include <spdlog/async.h>
#include <spdlog/sinks/rotating_file_sink.h>

namespace engine {

// The library's queue and thread. Ending them waits until all lines are in the file.
class LineFile::Writer {
public:
    Writer(const std::filesystem::path& path, std::size_t largestSize)
        : _thread(std::make_shared<spdlog::details::thread_pool>(LongestQueue, 1)),
          _queue(std::make_shared<spdlog::async_logger>(
              "lines",
              std::make_shared<spdlog::sinks::rotating_file_sink_st>(path.string(), largestSize, FullFiles),
              _thread, spdlog::async_overflow_policy::overrun_oldest))
    {
        // The bare line, without the time and level that spdlog adds by default. The sink still
        // ends it with a newline.
        _queue->set_pattern("%v");
        _queue->flush_on(spdlog::level::info);
    }

    void Write(std::string_view line)
    {
        // Goes in as finished text, not as a format, so braces in a line stay as they are.
        _queue->log(spdlog::level::info, spdlog::string_view_t(line.data(), line.size()));
    }

private:
    static constexpr std::size_t LongestQueue = 1024;
    static constexpr std::size_t FullFiles = 1;

    // Keep this before _queue, whose initializer uses it. Being destroyed last, it joins the
    // thread once the waiting lines are written.
    std::shared_ptr<spdlog::details::thread_pool> _thread;
    std::shared_ptr<spdlog::async_logger> _queue;
};

LineFile::LineFile(const std::filesystem::path& path, std::size_t largestSize)
{
    try {
        _writer = std::make_unique<Writer>(path, largestSize);
    } catch (const spdlog::spdlog_ex& error) {
        Log::E("LineFile", error.what());
    }
}

LineFile::~LineFile() = default;

void LineFile::Write(std::string_view line)
{
    if (_writer != nullptr)
        _writer->Write(line);
}

} // namespace engine
