/*
 * Draws jagged lines from the effect to an item and follows it. Connect sets the target and draws
 * at once, each Tick draws again with new random corners, and Reset empties the lines for the next
 * use.
 */
#include "specials/discoball/ZapLine.h"

#include "engine/Random.h"
#include "engine/graphics/LineRenderer.h"
#include "engine/scene/Transform.h"

#include <glm/geometric.hpp>

namespace game {

REGISTER_COMPONENT(ZapLine, Effect);

void ZapLine::Connect(Item& item)
{
    _item = ItemHandle(item);
    Tick();
}

void ZapLine::Tick()
{
    // Tells a line that was never connected from one whose item has gone. The latter keeps
    // flickering towards the last _end.
    if (_item == ItemHandle())
        return;
    if (_item)
        _end = Vec2(_item->transform().Position());
    Draw();
}

void ZapLine::Draw()
{
    const Vec2 start(transform().Position());
    const Vec2 way = _end - start;
    const float length = glm::length(way);
    // A length of 3 gives 7 sections: 6 random corners between the two ends. Length 0 gives a
    // single section, and the next line avoids dividing by it.
    const int corners = static_cast<int>(length * 2) + 1;
    const Vec2 side = length > 0 ? Vec2(-way.y, way.x) / length * _jitter : Vec2(0);
    for (LineRenderer* const line : _lines) {
        std::vector<Vec2> points{start};
        for (int i = 1; i < corners; ++i)
            points.push_back(start + way * (static_cast<float>(i) / static_cast<float>(corners)) +
                             side * SideRandom::Range(-1.0f, 1.0f));
        points.push_back(_end);
        line->SetPoints(std::move(points));
    }
}

void ZapLine::Reset()
{
    Effect::Reset();
    _item = {};
    for (LineRenderer* const line : _lines)
        line->SetPoints({});
}

} // namespace game
