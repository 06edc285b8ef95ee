/*
 * Keeps a shuffled list of unlocked buildings with special clips and a repeated call that plays
 * one of them per turn. Reset() rebuilds the list, and the call reads it when it fires.
 */
#include "meta/map/tiles/TileSpecialAnimationManager.h"

#include "app/time/DeferCallService.h"
#include "app/util/CollectionExtensions.h"
#include "meta/map/MapManager.h"
#include "meta/map/episodes/MapData.h"
#include "meta/map/tiles/Tile.h"
#include "meta/map/tiles/TileVisual.h"

namespace game {

namespace {

constexpr int MinSeconds = 1;
constexpr int MaxSeconds = 10;

} // namespace

void TileSpecialAnimationManager::Reset()
{
    _tiles.clear();
    for (Tile* const tile : _mapManager.Tiles())
        if (_mapData.IsUnlocked(tile->Cell()) && tile->Visual().HasSpecialAnimation())
            _tiles.push_back(tile);
    Shuffle(_tiles);
    // A call that still exists is reused; only if the service can't reset it is a new one made, so
    // that two never run side by side.
    if (!_tiles.empty() && !_deferCallService.ResetDeferredRepeatedCall(_call))
        _call = _deferCallService.RepeatedDeferCall(this, MinSeconds, MaxSeconds,
                                                    [this] { Launch(PlaySpecialAnimation()); });
}

void TileSpecialAnimationManager::Disable()
{
    _deferCallService.CancelCall(_call);
}

Task<> TileSpecialAnimationManager::PlaySpecialAnimation()
{
    // With three tiles the turns go 0, 1, 2, 0. A building that is busy loses its turn, as the
    // counter has already moved on.
    Tile& tile = *_tiles[_next++ % _tiles.size()];
    if (!tile.Visual().IsPlayingAnimation())
        co_await tile.PlaySpecialAnimation();
}

} // namespace game
