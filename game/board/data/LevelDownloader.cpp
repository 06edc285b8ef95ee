/*
 * Fetches a zip of levels from the level server into the cache folder and lists the level files
 * found there and in the --levels folder. A download is checked by its names, unpacked beside the
 * current levels and then moved into their place. The listing reads the folders anew at each call
 * and shares no state with the download but the folder itself.
 */
#include "board/data/LevelDownloader.h"

#include "app/BuildData.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/assets/AssetType.h"
#include "engine/data/Archive.h"
#include "engine/device/Folders.h"
#include "engine/net/HttpClient.h"
#include "engine/runtime/Options.h"
#include "online/InternetConnectivity.h"

#include <algorithm>
#include <functional>
#include <iterator>

namespace game {

namespace {

namespace fs = std::filesystem;

constexpr std::string_view LevelDownloaderTag = "LevelDownloader";

// The names in a downloaded archive become paths, so they mustn't lead out of its folder.
bool IsLevelName(const fs::path& name)
{
    const bool isLevel = name.extension() == ".tmj" || name.extension() == ".json";
    // The parent path rules out names like "../a.json" and "sub/a.json"; the stem also has to be a
    // valid asset name.
    return isLevel && !name.has_parent_path() && IsAssetName(name.stem().native());
}

// One wrong name refuses the whole archive. This has to be asked before ExtractTo() writes any
// file.
bool HasOnlyLevels(const Archive& archive)
{
    const auto other = std::ranges::find_if_not(archive.Names(), IsLevelName);
    if (other == archive.Names().end())
        return true;
    Log::E(LevelDownloaderTag, "The levels aren't taken: '{}' is no name for one.", *other);
    return false;
}

std::vector<fs::path> FindLevels(const fs::path& folder)
{
    std::vector<fs::path> levels;
    std::error_code error;
    // With the error code, a folder that doesn't exist gives an empty list instead of an
    // exception. Directories come in no fixed order, hence the sort below.
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, error))
        if (entry.is_regular_file(error) && IsLevelName(entry.path().filename()))
            levels.push_back(entry.path());
    std::ranges::sort(levels);
    return levels;
}

} // namespace

fs::path LevelDownloader::DownloadFolder() const
{
    return _folders.Cache / "testing_levels";
}

const Task<bool>& LevelDownloader::DownloadTestingLevels()
{
    // A finished task is replaced, so its result has to be read before the next call.
    if (!_download || _download->IsFinished())
        _download = Download();
    return *_download;
}

Task<bool> LevelDownloader::Download()
{
    // Asked before the wait, so that a build without a server fails at once, even offline.
    if (_buildData.LevelServer.empty()) {
        Log::E(LevelDownloaderTag, "The build data names no level server.");
        co_return false;
    }
    co_await Until([this] { return _connection.IsOnline(); });
    Log::D(LevelDownloaderTag, "Downloading TESTING levels...");
    const fs::path file = _folders.Cache / "levels.zip", unpacked = _folders.Cache / "new_testing_levels";
    const HttpResponse response = co_await _http.Send({
        .Address = _buildData.LevelServer + "/api/v1/levels-ext/TESTING/download",
        .Headers = {{"Content-Type", "application/zip"}, {"zr-api-key", _buildData.LevelServerKey}},
        .SaveTo = file,
        .Certificate = _buildData.ServerCertificate
    });
    if (!response.IsGood()) {
        Log::E(LevelDownloaderTag, "Can't download TESTING levels. ({} {})", response.Status, response.Error);
        co_return false;
    }
    Log::D(LevelDownloaderTag, "TESTING levels are downloaded. ({})", file.string());

    std::error_code error;
    // An earlier attempt may have left files here, which would otherwise end up among the new
    // levels.
    fs::remove_all(unpacked, error);
    const std::optional<Archive> archive = Archive::Open(file);
    // The order matters: names are checked only if the archive opens, and it is unpacked only if
    // all of them pass.
    const bool isUnpacked = archive && HasOnlyLevels(*archive) && archive->ExtractTo(unpacked);
    fs::remove(file, error);
    if (!isUnpacked)
        co_return false;
    // The old levels stay until the new ones are completely unpacked. They have to go before the
    // rename, which can't replace a folder that has files in it.
    fs::remove_all(DownloadFolder(), error);
    fs::rename(unpacked, DownloadFolder(), error);
    if (error) {
        Log::E(LevelDownloaderTag, "Can't put the levels in their place: {}", error.message());
        co_return false;
    }
    Log::D(LevelDownloaderTag, "All test levels are downloaded successfully.");
    co_return true;
}

std::vector<fs::path> LevelDownloader::FindTestLevels() const
{
    std::vector<fs::path> levels;
    if (const std::string* const folder = _options != nullptr ? _options->Find("--levels") : nullptr)
        levels = FindLevels(*folder);
    // The sort is stable, so files with equal times keep their order by name. The downloaded
    // levels are added after it and aren't sorted by date.
    std::ranges::stable_sort(levels, std::greater(), [](const fs::path& level) {
        std::error_code error;
        return fs::last_write_time(level, error);
    });
    std::ranges::copy(FindLevels(DownloadFolder()), std::back_inserter(levels));
    return levels;
}

} // namespace game
