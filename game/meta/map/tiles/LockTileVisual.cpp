#include "meta/map/tiles/LockTileVisual.h"

#include "engine/animation/Skeleton.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"
#include "meta/map/episodes/EpisodeData.h"
#include "meta/map/episodes/EpisodeStatusData.h"
#include "meta/map/tiles/TilePositionService.h"

#include <algorithm>
#include <cmath>

namespace game {

REGISTER_COMPONENT(LockTileVisual);

namespace {

// Below the building that goes up on it.
constexpr int Offset = -10;
// For what lives on the plot, whether it is for sale or not.
constexpr int GuestsTrack = 1;
constexpr float GroundWidth = 1;
// Wider things, like bunting, leave the houses behind them in sight.
constexpr float WidestSign = 0.7f;

} // namespace

void LockTileVisual::Awake()
{
    for (const SpriteRenderer* const part : object().AllBelow<SpriteRenderer>(/*alsoInactive*/ true)) {
        const Rect bounds = part->Bounds();
        if (bounds.Size().x < WidestSign)
            _things.push_back({Vec2(transform().ToLocal(Vec3(bounds.Min, 0))),
                               Vec2(transform().ToLocal(Vec3(bounds.Max, 0)))});
    }
    _sortingParent = TileSortingParent(object(), Offset);
}

// The ground is a diamond. The houses behind it are seen above its edges, up to the sign.
bool LockTileVisual::IsHit(Vec2 point) const
{
    const Vec2 place(transform().ToLocal(Vec3(point, 0)));
    return std::abs(place.x) + std::abs(place.y) / TilePositionService::Height < GroundWidth / 2 ||
           std::ranges::any_of(_things, [place](const Rect& thing) { return thing.Contains(place); });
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
