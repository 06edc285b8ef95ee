#pragma once

#include "engine/Inject.h"
#include "engine/Task.h"
#include "engine/Types.h"

namespace game {

using namespace engine;

class MapData;
class MetaScreen;
class RewardStage;
class Tile;
class UIEffectLoader;

// What a new building brings: its rewards fly out of it to where they are counted, and a star to the city's
// progress.
class TileUnlockRewards {
public:
    // They were granted. Ends when all has arrived.
    Task<> HandOver(Tile* tile, int tier);
    // A token comes out of the building and flies to where such are counted, in pixels of the screen. Both
    // effects are by their names in the UIEffectLoader.
    Task<> FlyToken(const Tile* tile, std::string token, std::string hit, Vec3 target);

private:
    Task<> AnimateMetaProgress(const Tile* tile, int unlockedTileCount, Seconds delay);

    MapData& _mapData = inject;
    MetaScreen& _metaScreen = inject;
    RewardStage& _rewardStage = inject;
    UIEffectLoader& _effects = inject;
};

} // namespace game
