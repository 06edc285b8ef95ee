#pragma once

#include "engine/Inject.h"
#include "engine/Task.h"

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class HttpClient;
struct Folders;
} // namespace engine

namespace game {

using namespace engine;

struct BuildData;
struct LevelParseData;

// Gets the levels that are still being worked on from the developers' level server, to try them on a device.
class LevelDownloader {
public:
    // The names of their files. Nothing, with a line in the log, where they can't be had: then those that
    // were there before remain.
    Task<std::optional<std::vector<std::string>>> DownloadTestingLevels();
    // Of the last download, in alphabetical order.
    std::vector<std::string> GetDownloadedTestingLevels() const;
    // Null, with a line in the log, where there is no such file or something is wrong with it.
    std::unique_ptr<LevelParseData> LoadTestLevel(const std::string& fileName) const;

private:
    std::filesystem::path LevelFolder() const;

    BuildData& _buildData = inject;
    Folders& _folders = inject;
    HttpClient& _http = inject;
};

} // namespace game
