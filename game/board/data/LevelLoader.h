#pragma once

#include "board/data/LevelParseData.h"
#include "engine/container/Inject.h"

#include <filesystem>
#include <memory>

namespace engine {
class BundleStore;
}

namespace game {

struct BuildData;

// Finds a level by its number in the bundle "levels", which has to be loaded. Numbers after the last level
// start again with the first.
class LevelLoader {
public:
    // Null if the level is missing or faulty, which is logged. The bundle owns the level.
    const LevelParseData* GetLevel(int levelNo);
    // The level's name in reports. Empty while the bundle isn't loaded.
    std::string FindLevelName(int levelNo) const;

    // Reads a file of the map editor, from any folder. Null if something is wrong with it, which is logged.
    static std::unique_ptr<LevelParseData> ReadLevel(const std::filesystem::path& file);

    // "level_00012"
    static std::string GetLevelName(int levelNo);
    // 0 where the name has none.
    static int GetLevelNoFromName(std::string_view levelName);

private:
    std::string FindKey(int levelNo) const;

    BuildData& _buildData = inject;
    BundleStore& _bundles = inject;
};

} // namespace game
