/*
 * Builds a tap polygon from the sprites below an object and tests points against it. The
 * constructor cuts the corners off the bounds of each sprite that isn't too wide, turns the points
 * into the object's own space and keeps their convex hull. Contains() then walks around that hull,
 * so its cost depends on the hull's corners and not on the number of sprites.
 */
#include "meta/map/tiles/TapArea.h"

#include "app/util/MathExtensions.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"

namespace game {

namespace {

// Pictures are rarely full in their corners.
constexpr float CutCorner = 0.3f;
// In tiles. Wider parts are light that falls on the neighbours.
constexpr float WidestPart = 1.3f;

} // namespace

TapArea::TapArea(const Object& object)
{
    std::vector<Vec2> points;
    for (const SpriteRenderer* const part : object.AllBelow<SpriteRenderer>(/*alsoInactive*/ true)) {
        const Rect bounds = part->Bounds();
        if (bounds.Size().x > WidestPart)
            continue;
        // Each corner gives way to two points beside it. For a sprite 1 wide and 2 high the cut is
        // (0.3, 0.6): the upper right corner (0.5, 1) from the centre becomes (0.2, 1) and (0.5,
        // 0.4).
        const Vec2 cut = bounds.Size() * CutCorner;
        for (const Vec2& side : {Vec2(-1, -1), Vec2(-1, 1), Vec2(1, -1), Vec2(1, 1)}) {
            const Vec2 corner = bounds.Center() + side * bounds.Size() / 2.0f;
            for (const Vec2& point : {corner - side * Vec2(cut.x, 0), corner - side * Vec2(0, cut.y)})
                points.emplace_back(object.transform().ToLocal(Vec3(point, 0)));
        }
    }
    _corners = GetConvexHullPoints(std::move(points));
}

bool TapArea::Contains(Vec2 point) const
{
    for (std::size_t i = 0; i < _corners.size(); ++i) {
        const Vec2 corner = _corners[i], side = _corners[(i + 1) % _corners.size()] - corner;
        const Vec2 way = point - corner;
        // The corners run clockwise, so a positive cross product puts the point to the left of
        // this side, which is outside. On the side itself it is 0 and counts as a hit.
        if (side.x * way.y - side.y * way.x > 0)
            return false;
    }
    return !_corners.empty();
}

} // namespace game
