/*
 * Gives the queue the properties of the wait for a building's rewards. Its group follows the map
 * data at the time of the call, and the lock already holds while it is queued.
 */
#include "meta/map/tiles/TileRewardsAttention.h"

#include "meta/map/episodes/MapData.h"

namespace game {

AttentionGroup TileRewardsAttention::Group() const
{
    return _mapData.IsAllTilesUnlocked() ? AttentionGroup::EpisodeFinished : AttentionGroup::Reward;
}

AttentionProperties TileRewardsAttention::GetProperties() const
{
    return {.Name = "tile_rewards",
            .ShowType = AttentionShowType::UserInput,
            .Group = Group(),
            .Layer = AttentionLayers::Home,
            .ShouldLockInputWhileActive = true,
            .ShouldLockInputWhileInQueue = true};
}

} // namespace game
