#pragma once

#include "engine/Types.h"

#include <vector>

namespace game {

using namespace engine;

// Where a touch means a thing that consists of several sprites: a band around all of them, so that there are
// no gaps between a roof and what stands on it.
class TapArea {
public:
    TapArea() = default;
    // As it stands now.
    explicit TapArea(const Object& object);

    // In the object's own space.
    bool Contains(Vec2 point) const;

private:
    // Clockwise.
    std::vector<Vec2> _corners;
};

} // namespace game
