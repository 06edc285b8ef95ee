#include "board/data/LevelDownloader.h"

#include "app/time/BuildData.h"
#include "board/data/LevelParseData.h"
#include "engine/Log.h"
#include "engine/data/Archive.h"
#include "engine/device/Folders.h"
#include "engine/net/HttpClient.h"
#include "engine/storage/Files.h"

#include <algorithm>

namespace game {

namespace {

namespace fs = std::filesystem;

constexpr std::string_view Tag = "LevelDownloader";

} // namespace

fs::path LevelDownloader::LevelFolder() const
{
    return _folders.Cache / "testing_levels";
}

Task<std::optional<std::vector<std::string>>> LevelDownloader::DownloadTestingLevels()
{
    if (_buildData.LevelServer.empty()) {
        Log::E(Tag, "The build data names no level server.");
        co_return std::nullopt;
    }
    const fs::path file = _folders.Cache / "levels.zip", unpacked = _folders.Cache / "new_testing_levels";
    const HttpResponse response = co_await _http.Send({
        .Address = _buildData.LevelServer + "/api/v1/levels-ext/TESTING/download",
        .Headers = {{"Content-Type", "application/zip"}, {"zr-api-key", _buildData.LevelServerKey}},
        .SaveTo = file,
        .Certificate = _buildData.ServerCertificate
    });
    if (!response.IsGood()) {
        Log::E(Tag, "Can't download TESTING levels: {} {}", response.Status, response.Error);
        co_return std::nullopt;
    }

    std::error_code error;
    fs::remove_all(unpacked, error);
    const std::optional<Archive> archive = Archive::Open(file);
    const bool isUnpacked = archive && archive->ExtractTo(unpacked);
    fs::remove(file, error);
    if (!isUnpacked)
        co_return std::nullopt;
    fs::remove_all(LevelFolder(), error);
    fs::rename(unpacked, LevelFolder(), error);
    if (error) {
        Log::E(Tag, "Can't put the levels in their place: {}", error.message());
        co_return std::nullopt;
    }
    co_return GetDownloadedTestingLevels();
}

std::vector<std::string> LevelDownloader::GetDownloadedTestingLevels() const
{
    std::vector<std::string> names;
    std::error_code error;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(LevelFolder(), error))
        if (entry.is_regular_file())
            names.push_back(entry.path().lexically_relative(LevelFolder()).generic_string());
    std::ranges::sort(names);
    return names;
}

std::unique_ptr<LevelParseData> LevelDownloader::LoadTestLevel(const std::string& fileName) const
{
    // Only what was unpacked there, whatever the name says.
    if (std::ranges::count(GetDownloadedTestingLevels(), fileName) == 0) {
        Log::E(Tag, "There is no level '{}'.", fileName);
        return nullptr;
    }
    const std::optional<std::string> text = ReadFile(LevelFolder() / fileName);
    if (!text)
        return nullptr;
    try {
        return std::make_unique<LevelParseData>(
            AssetFile{.Key = fs::path(fileName).stem().string(), .Content = *text});
    } catch (const std::exception& error) {
        Log::Ex(fileName, error);
        return nullptr;
    }
}

} // namespace game
