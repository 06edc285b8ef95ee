#include "meta/map/tiles/TileView.h"

#include "app/util/SkeletonAnimationUtilities.h"

namespace game {

Task<> TileView::PlayAnimation(std::string_view clip)
{
    return UntilPlayed(_skeleton.Play(clip));
}

} // namespace game
