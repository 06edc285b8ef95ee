#pragma once

#include "engine/Log.h"
#include "engine/device/Clock.h"

#include <filesystem>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {

// Writes the log to files, a new one for each day and each megabyte: "2026-12-18_000.log". A line never waits
// for the disk. As long as this exists the log's lines come here, too.
class LogFiles {
public:
    // The clock only says when a line was written.
    LogFiles(std::filesystem::path folder, const Clock& clock);
    ~LogFiles();
    LogFiles(const LogFiles&) = delete;
    LogFiles& operator=(const LogFiles&) = delete;

    const std::filesystem::path& Folder() const { return _folder; }

    // Completes and closes the files, so that they can be packed or sent. New lines wait in memory until
    // Resume().
    void Pause();
    void Resume();

    // Once the folder holds 50 MB, its oldest files go until it is below 45.
    void Prune() const;

private:
    class Writer;
    struct Line {
        LocalDate Time;
        std::string Text;
    };

    void Write(const LogEntry& entry);

    std::filesystem::path _folder;
    const Clock& _clock;

    std::mutex _mutex;
    std::unique_ptr<Writer> _writer;
    std::vector<Line> _kept;
    LogCopy _copy{[this](const LogEntry& entry) { Write(entry); }};
};

} // namespace engine
