#pragma once

#include "engine/Log.h"

#include <filesystem>
#include <map>
#include <string>
#include <string_view>

namespace engine {

// If the program crashes, writes a file with the last lines that the game has logged and the call stack. Only
// one CrashReport may exist at a time.
class CrashReport {
public:
    // The file is only made by a crash. Its name says when the program was started.
    explicit CrashReport(const std::filesystem::path& folder);
    ~CrashReport();
    CrashReport(const CrashReport&) = delete;
    CrashReport& operator=(const CrashReport&) = delete;

    // Facts stand at the top of the report: who plays, whether there is a connection.
    void SetFact(std::string_view name, std::string_view value);
    void Note(std::string_view line);

private:
    std::map<std::string, std::string, std::less<>> _facts;
    LogCopy _copy;
};

} // namespace engine
