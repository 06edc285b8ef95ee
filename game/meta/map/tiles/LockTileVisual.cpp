#include "meta/map/tiles/LockTileVisual.h"

#include "engine/animation/Skeleton.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "meta/map/episodes/EpisodeData.h"
#include "meta/map/episodes/EpisodeStatusData.h"

namespace game {

REGISTER_COMPONENT(LockTileVisual);

namespace {

// Below the building that goes up on it.
constexpr int Offset = -10;
// For what lives on the plot, whether it is for sale or not.
constexpr int GuestsTrack = 1;

} // namespace

void LockTileVisual::Awake()
{
    _tapArea = TapArea(object());
    _sortingParent = TileSortingParent(object(), Offset);
}

void LockTileVisual::Init(const TileData& tile, TileStatus status, const Sprite* emblem)
{
    if (_skeleton.Find("lives") != nullptr)
        _skeleton.Play("lives", {.IsLooping = true, .Track = GuestsTrack});
    if (status == TileStatus::Hidden)
        _skeleton.Freeze("exit", 1);
    _sortingParent.SetSortingOrder(tile.tileIndex);
    if (_emblem != nullptr && emblem != nullptr)
        _emblem->SetSprite(emblem);
}

Task<> LockTileVisual::PlayLockAnimation()
{
    co_await _skeleton.Play("lock");
}

Task<> LockTileVisual::PlayExitAnimation()
{
    co_await _skeleton.Play("exit");
}

void LockTileVisual::FadeOut()
{
    _skeleton.FadeTo(0, 250ms);
}

} // namespace game
