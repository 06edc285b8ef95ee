#pragma once

#include "engine/Inject.h"
#include "engine/Task.h"

#include <filesystem>
#include <vector>

namespace engine {
class HttpClient;
struct Folders;
struct Options;
} // namespace engine

namespace game {

using namespace engine;

struct BuildData;

// Finds the levels that are still being worked on: those in the folder of `./play --levels FOLDER`, as the
// map editor has saved them last, and those of the developers' level server, to try them on a device.
class LevelDownloader {
public:
    // False, with a line in the log, where the server's levels can't be had: then those that were there
    // before remain.
    Task<bool> DownloadTestingLevels();
    // First those of the folder, the one that was saved last on top, then those of the last download in
    // alphabetical order. LevelLoader reads them.
    std::vector<std::filesystem::path> FindTestLevels() const;

private:
    std::filesystem::path DownloadFolder() const;

    BuildData& _buildData = inject;
    Folders& _folders = inject;
    HttpClient& _http = inject;
    Options* _options = inject;
};

} // namespace game
