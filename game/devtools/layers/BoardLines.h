#pragma once

#include "engine/Types.h"
#include "engine/container/Inject.h"
#include "engine/scene/Handle.h"

#include <vector>

namespace game {

using namespace engine;

// Lines over the board that are drawn anew in each frame:
//     _lines.Clear();
//     _lines.Draw({from, to}, Color::FromHex(0xFF0000));
class BoardLines {
public:
    void Clear();
    // `points` are in world space.
    void Draw(std::vector<Vec2> points, const Color& color);
    void DrawSquare(Vec2 center, float size, const Color& color);
    void DrawCircle(Vec2 center, float radius, const Color& color);

private:
    Container& _container = inject;

    std::vector<Handle<LineRenderer>> _lines;
    std::size_t _drawnCount = 0;
};

} // namespace game
