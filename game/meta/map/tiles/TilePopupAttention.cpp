/*
 * Describes the attention to the queue. The group is read from the map data at each call, so it
 * changes once the last tile is unlocked; touches are locked while waiting and while running.
 */
#include "meta/map/tiles/TilePopupAttention.h"

#include "meta/map/episodes/MapData.h"

namespace game {

AttentionGroup TilePopupAttention::Group() const
{
    return _mapData.IsAllTilesUnlocked() ? AttentionGroup::EpisodeFinished : AttentionGroup::Reward;
}

AttentionProperties TilePopupAttention::GetProperties() const
{
    return {.Name = "tile_popup",
            .ShowType = AttentionShowType::UserInput,
            .Group = Group(),
            .Layer = AttentionLayers::Home,
            .ShouldLockInputWhileActive = true,
            .ShouldLockInputWhileInQueue = true};
}

} // namespace game
