/*
 * Turns level numbers into asset keys and finds the parsed levels under them in the bundles, or
 * parses a single file from disk without them. FindKey is the common path of the lookups by
 * number: it wraps numbers past the last level and chooses between the long and the short file
 * name. A check of the content makes sure that the numbers have no gaps.
 */
#include "board/data/LevelLoader.h"

#include "app/BuildData.h"
#include "engine/Log.h"
#include "engine/assets/BundleStore.h"
#include "engine/assets/ContentCheck.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <charconv>
#include <fmt/format.h>

namespace game {

namespace {

// Older files have a shorter number.
std::string GetShortLevelName(int levelNo)
{
    // Level 7 is "level_0007" here and "level_00007" in GetLevelName().
    return fmt::format("level_{:04}", levelNo);
}

// Players would be stuck before a level that is missing or whose file has a name unknown to the game.
void CheckLevelNumbers(ContentCheck& check)
{
    check.Where = "levels";
    int last = 0;
    // Names without a readable number count as 0 and don't raise the last level.
    for (const std::string& key : check.Keys<LevelParseData>())
        if (key.starts_with("level_"))
            last = std::max(last, LevelLoader::GetLevelNoFromName(key));
    // Either form of the name will do. If the highest level is 120 and 57 has neither, the content
    // is refused with the long name of 57.
    for (int level = 1; level <= last; ++level)
        if (const std::string name = LevelLoader::GetLevelName(level);
            !check.Has<LevelParseData>(name) && !check.Has<LevelParseData>(GetShortLevelName(level)))
            return check.Refuse("there is no {}.tmj, although the levels go up to {}", name, last);
}

REGISTER_CHECK(CheckLevelNumbers);

} // namespace

const LevelParseData* LevelLoader::GetLevel(int levelNo)
{
    if (_buildData.MaxLevelInBuild == 0)
        Log::E("LevelLoader", "MaxLevelInBuild is zero. The content was packed without levels.");
    const std::string name = FindKey(levelNo);
    const LevelParseData* const level = _bundles.Find<LevelParseData>(name);
    if (level != nullptr)
        Log::I("LevelLoader", "Level, {}, is loaded and cached.", name);
    else
        Log::E("LevelLoader", "Staging or Production levels are not found. Download before launch! ({})",
               name);
    return level;
}

std::unique_ptr<LevelParseData> LevelLoader::ReadLevel(const std::filesystem::path& file)
{
    const std::optional<std::string> text = ReadFile(file);
    if (!text)
        return nullptr;
    // The constructor parses the text and throws on a level that it can't take. The exception ends
    // here, so that one bad file gives null and a log entry.
    try {
        return std::make_unique<LevelParseData>(AssetFile{.Key = file.stem().string(), .Content = *text});
    } catch (const std::exception& error) {
        Log::Ex(file.filename().string(), error);
        return nullptr;
    }
}

std::string LevelLoader::FindLevelName(int levelNo) const
{
    const auto* const level = _bundles.Find<LevelParseData>(FindKey(levelNo));
    return level != nullptr ? level->LevelName : std::string();
}

std::string LevelLoader::FindKey(int levelNo) const
{
    // A number below 1 means the first level.
    const int index = std::max(levelNo, 1) - 1;
    const int count = _buildData.MaxLevelInBuild;
    // Past the last level the numbers start over: with 100 levels, 101 has index 100 and gives
    // file 1, and 250 gives file 50. Without a count the number stays as it is, which also avoids
    // a division by zero.
    const int fileNo = (count > 0 ? index % count : index) + 1;
    const std::string name = GetLevelName(fileNo);
    const std::string shortName = GetShortLevelName(fileNo);
    // The short name is used only if it alone exists. If neither does, the long one is returned,
    // and the lookup with it finds nothing.
    return !_bundles.HasKey(name) && _bundles.HasKey(shortName) ? shortName : name;
}

std::string LevelLoader::GetLevelName(int levelNo)
{
    return fmt::format("level_{:05}", levelNo);
}

int LevelLoader::GetLevelNoFromName(std::string_view levelName)
{
    // Without an underscore find() gives npos, and adding 1 wraps it to 0, so the whole name is
    // read as the number.
    const std::string_view digits = levelName.substr(std::min(levelName.find('_') + 1, levelName.size()));
    const char* const end = digits.data() + std::min(digits.find('_'), digits.size());
    int levelNo = 0;
    // The number has to fill the part up to the next underscore or the end: "level_00012_b" gives
    // 12, "level_12b" gives 0. A number too large for an int also gives 0, since from_chars then
    // leaves levelNo unchanged.
    return std::from_chars(digits.data(), end, levelNo).ptr == end ? levelNo : 0;
}

} // namespace game
