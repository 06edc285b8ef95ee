#pragma once

#include "engine/Types.h"

#include <vector>

namespace game {

using namespace engine;

// Area in which a touch hits an object made of several sprites: their convex hull, so that there are no gaps
// between a roof and what stands on it.
class TapArea {
public:
    TapArea() = default;
    // Later movements of the object's parts don't count.
    explicit TapArea(const Object& object);

    // In the object's own space.
    bool Contains(Vec2 point) const;

private:
    // Clockwise.
    std::vector<Vec2> _corners;
};

} // namespace game
