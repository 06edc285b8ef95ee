#include "meta/map/tiles/LockTileVisual.h"

#include "engine/Object.h"
#include "engine/animation/Skeleton.h"
#include "meta/map/episodes/EpisodeData.h"
#include "meta/map/tiles/TileSortingParent.h"

namespace game {

REGISTER_COMPONENT(LockTileVisual);

void LockTileVisual::Awake()
{
    _tapArea = TapArea(object());
}

void LockTileVisual::Init(const TileData& tile)
{
    _sortingParent.SetSortingOrder(tile.tileIndex);
}

Task<> LockTileVisual::PlayLockAnimation()
{
    object().SetActive(true);
    co_await _skeleton.Play("lock");
}

Task<> LockTileVisual::PlayExitAnimation()
{
    co_await _skeleton.Play("exit");
    object().SetActive(false);
}

} // namespace game
