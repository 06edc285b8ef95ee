/*
 * Keeps a pool of line renderers that is reused from frame to frame. Clear empties the lines and
 * resets the count, after which Draw hands out the pooled renderers from the front again. Squares
 * and circles are turned into closed point lists that go through Draw as well.
 */
#include "devtools/layers/BoardLines.h"

#include "board/sorting/SortingLayer.h"
#include "engine/graphics/LineRenderer.h"
#include "engine/scene/Object.h"

#include <cmath>
#include <numbers>

namespace game {

void BoardLines::Clear()
{
    _drawnCount = 0;
    for (const Handle<LineRenderer>& line : _lines)
        if (line)
            line->SetPoints({});
}

void BoardLines::Draw(std::vector<Vec2> points, const Color& color)
{
    // The pool grows only when each pooled line is already taken since the last Clear, so it
    // settles at the largest number drawn at once.
    if (_drawnCount == _lines.size()) {
        auto& added = Object::Make<LineRenderer>(_container, "debug_line");
        added.SetSortingLayer(SortingLayer::RoofParticles);
        added.SetWidth(0.06f);
        _lines.emplace_back(added);
    }
    const Handle<LineRenderer>& line = _lines[_drawnCount++];
    line->SetTint(color);
    line->SetPoints(std::move(points));
}

void BoardLines::DrawSquare(Vec2 center, float size, const Color& color)
{
    const float half = size / 2;
    Draw({center + Vec2(-half, -half), center + Vec2(-half, half), center + Vec2(half, half),
          center + Vec2(half, -half), center + Vec2(-half, -half)},
         color);
}

void BoardLines::DrawCircle(Vec2 center, float radius, const Color& color)
{
    constexpr int cornerCount = 48;
    std::vector<Vec2> points;
    // The end is inclusive: 49 points for 48 sides, the last one back at the start to close the
    // circle.
    for (int i = 0; i <= cornerCount; ++i) {
        const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / cornerCount;
        points.push_back(center + radius * Vec2(std::cos(angle), std::sin(angle)));
    }
    Draw(std::move(points), color);
}

} // namespace game
