/*
 * Finds the size of the rectangle that encloses all parts of the ground.
 */
#include "meta/map/MapBackground.h"

#include "engine/graphics/SpriteRenderer.h"

namespace game {

REGISTER_COMPONENT(MapBackground);

Vec2 MapBackground::Size() const
{
    // Starts from a real part, so there must be at least one.
    Rect whole = _ground.front()->Bounds();
    for (const SpriteRenderer* const part : _ground) {
        whole.Min = glm::min(whole.Min, part->Bounds().Min);
        whole.Max = glm::max(whole.Max, part->Bounds().Max);
    }
    return whole.Size();
}

} // namespace game
