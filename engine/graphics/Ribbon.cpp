/*
 * Turns a line of points into a strip of quads, one between each two neighbouring points. Draw()
 * measures the whole length first and then walks the points again, so width, colour and the
 * picture's u follow the distance covered, not the number of points. Quads that meet at a point
 * share one edge, which leaves no gap at a bend.
 */
#include "engine/graphics/Ribbon.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace engine {

namespace {

Vec2 LeftOf(Vec2 from, Vec2 to)
{
    const Vec2 along = to - from;
    const float length = glm::length(along);
    return length > 0 ? Vec2(-along.y, along.x) / length : Vec2(0);
}

// The vector from the middle of a bend to its left edge, in half widths. `before` and `after` are the left
// normals of the bands that meet there. Very sharp bends are cut off.
Vec2 EdgeAt(Vec2 before, Vec2 after)
{
    // The joined edge is 1 / cos(half the turn) long: 1 on a straight line, about 1.41 at a right
    // angle. At 120 degrees it would reach 2, and from there on `after` alone is used.
    constexpr float longest = 2;
    const Vec2 sum = before + after;
    const float square = glm::dot(sum, sum);
    return square > 4 / (longest * longest) ? sum * (2 / square) : after;
}

} // namespace

void Ribbon::Draw(DrawList& list, const DrawOrder& order, std::span<const Vec2> points) const
{
    float whole = 0;
    for (std::size_t i = 1; i < points.size(); ++i)
        whole += glm::distance(points[i - 1], points[i]);
    // Fewer than two points end here as well, so points[0] and points[1] exist below and `whole`
    // can be divided by.
    if (whole <= 0)
        return;

    const Rect uv = sprite != nullptr ? sprite->Uv : Rect{};
    const std::array<std::uint16_t, 4> effects = Vertex::Pack(Glow{}, Mask);
    struct Edge {
        Vertex Left, Right;
    };
    const auto edgeAt = [&](Vec2 point, Vec2 toEdge, float part) {
        const auto tint = Vertex::Pack(ColorAlong(part) * Tint, IsAdditive);
        const Vec2 half = toEdge * (Width * WidthAlong(part) / 2);
        const float u = uv.Min.x + uv.Size().x * part;
        return Edge{
            {point + half, {u, uv.Min.y}, tint, effects},
            {point - half, {u, uv.Max.y}, tint, effects}
        };
    };

    Vec2 before = LeftOf(points[0], points[1]);
    Edge last = edgeAt(points[0], before, 0);
    float done = 0;
    const std::span<Vertex> quads = list.AddQuads(
        {.texture = sprite != nullptr ? sprite->texture : nullptr, .Order = order}, points.size() - 1);
    for (std::size_t i = 1; i < points.size(); ++i) {
        done += glm::distance(points[i - 1], points[i]);
        const Vec2 after = i + 1 < points.size() ? LeftOf(points[i], points[i + 1]) : before;
        const Edge next = edgeAt(points[i], EdgeAt(before, after), std::min(done / whole, 1.0f));
        quads[i * 4 - 4] = last.Right;
        quads[i * 4 - 3] = last.Left;
        quads[i * 4 - 2] = next.Left;
        quads[i * 4 - 1] = next.Right;
        last = next;
        before = after;
    }
}

} // namespace engine
