#pragma once

#include "board/data/LevelParseData.h"
#include "engine/Inject.h"

namespace engine {
class BundleStore;
}

namespace game {

struct BuildData;

// Finds the level of a number in the bundle "levels", which has to be loaded. After the last one the player
// meets the first ones again.
class LevelLoader {
public:
    // Null, with a line in the log, where the level is missing or faulty. The level stays.
    const LevelParseData* GetLevel(int levelNo);

    // "level_00012"
    static std::string GetLevelName(int levelNo);
    // 0 where the name has none.
    static int GetLevelNoFromName(std::string_view levelName);

private:
    BuildData& _buildData = inject;
    BundleStore& _bundles = inject;
};

} // namespace game
