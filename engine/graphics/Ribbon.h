#pragma once

#include "engine/graphics/Curve.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Sprite.h"

#include <span>

namespace engine {

// A band along some points, for lines and trails. Its picture lies along it once, from the left end to the
// right one, and gives it soft edges.
struct Ribbon {
    const Sprite* sprite;
    // Width and colour go from its start to its end.
    float Width;
    const Curve& WidthAlong;
    const Gradient& ColorAlong;
    Color Tint;
    bool IsAdditive;
    MaskInteraction Mask;

    void Draw(DrawList& list, const DrawOrder& order, std::span<const Vec2> points) const;
};

} // namespace engine
