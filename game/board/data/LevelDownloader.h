#pragma once

#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

#include <filesystem>
#include <optional>
#include <vector>

namespace engine {
class HttpClient;
struct Folders;
struct Options;
} // namespace engine

namespace game {

using namespace engine;

class InternetConnectivity;
struct BuildData;

// Finds the levels that are still being worked on: those in the folder of `./play --levels FOLDER`, as the
// map editor has saved them last, and those of the developers' level server, to try them on a device.
class LevelDownloader {
public:
    // Replaces the last download with the levels of the developers' server, as soon as the device is online.
    // On failure it logs the reason, returns false and keeps the last download. Calls during a download await
    // the same one.
    const Task<bool>& DownloadTestingLevels();
    // The files of the levels: first those of the --levels folder, newest first, then those of the last
    // download, by name.
    std::vector<std::filesystem::path> FindTestLevels() const;

private:
    Task<bool> Download();
    std::filesystem::path DownloadFolder() const;

    BuildData& _buildData = inject;
    InternetConnectivity& _connection = inject;
    Folders& _folders = inject;
    HttpClient& _http = inject;
    Options* _options = inject;

    std::optional<Task<bool>> _download;
};

} // namespace game
