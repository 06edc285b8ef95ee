#pragma once

#include "engine/Log.h"

#include <filesystem>
#include <map>
#include <string>
#include <string_view>

namespace engine {

// Should the program crash, a file beside the logs tells where, and what the game did before: its last lines
// in the log. There is one of these at a time.
class CrashReport {
public:
    // The file is only made by a crash. Its name says when the program was started.
    explicit CrashReport(const std::filesystem::path& folder);
    ~CrashReport();
    CrashReport(const CrashReport&) = delete;
    CrashReport& operator=(const CrashReport&) = delete;

    // Facts that stand above the lines: who plays, whether there is a connection.
    void SetFact(std::string_view name, std::string_view value);
    void Note(std::string_view line);

private:
    std::map<std::string, std::string, std::less<>> _facts;
    LogCopy _copy;
};

} // namespace engine
