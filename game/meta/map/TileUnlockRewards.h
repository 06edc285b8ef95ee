#pragma once

#include "engine/Types.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

namespace game {

using namespace engine;

class MapData;
class MetaScreen;
class RewardStage;
class Tile;
class UIEffectLoader;

// The gains of a new building: its rewards fly to their counters, and a star flies to the city's progress.
class TileUnlockRewards {
public:
    // Shows how the rewards of a new building, which were granted before, fly to their counters. Ends when
    // all have arrived.
    Task<> HandOver(Tile* tile, int tier);
    // Lets a token come out of the building and fly to `target`, in pixels of the screen. `token` and `hit`
    // are names of effects in the UIEffectLoader.
    Task<> FlyToken(const Tile* tile, std::string token, std::string hit, Vec3 target);

private:
    Task<> AnimateMetaProgress(const Tile* tile, int unlockedTileCount, Seconds delay);

    MapData& _mapData = inject;
    MetaScreen& _metaScreen = inject;
    RewardStage& _rewardStage = inject;
    UIEffectLoader& _effects = inject;
};

} // namespace game
