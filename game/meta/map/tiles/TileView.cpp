#include "meta/map/tiles/TileView.h"

#include "engine/animation/Skeleton.h"

namespace game {

Task<> TileView::PlayAnimation(std::string clip)
{
    co_await _skeleton.Play(clip);
}

} // namespace game
