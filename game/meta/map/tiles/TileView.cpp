/*
 * Tests touches against the whole rectangle of the background, and lets callers await the view's
 * clips.
 */
#include "meta/map/tiles/TileView.h"

#include "app/util/SkeletonAnimationUtilities.h"
#include "engine/graphics/SpriteRenderer.h"

namespace game {

bool TileView::IsHit(Vec2 point) const
{
    return _background.Bounds().Contains(point);
}

Task<> TileView::PlayAnimation(std::string_view clip)
{
    return UntilPlayed(_skeleton.Play(clip));
}

} // namespace game
