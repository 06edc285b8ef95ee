#include "board/data/LevelLoader.h"

#include "app/time/BuildData.h"
#include "engine/Log.h"
#include "engine/assets/BundleStore.h"

#include <algorithm>
#include <fmt/format.h>

namespace game {

const LevelParseData* LevelLoader::GetLevel(int levelNo)
{
    // The number may come from outside.
    const int index = std::max(levelNo, 1) - 1;
    const int count = _buildData.MaxLevelInBuild;
    const std::string name = GetLevelName((count > 0 ? index % count : index) + 1);
    const LevelParseData* const level = _bundles.Find<LevelParseData>(name);
    if (level == nullptr)
        Log::E("LevelLoader", "There is no sound level '{}'.", name);
    return level;
}

std::string LevelLoader::GetLevelName(int levelNo)
{
    return fmt::format("level_{:05}", levelNo);
}

} // namespace game
