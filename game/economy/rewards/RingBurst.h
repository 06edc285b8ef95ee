#pragma once

#include "engine/Random.h"
#include "engine/Types.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

namespace game {

using namespace engine;

// Fills `points` with places around the origin, in random order: in all directions, and 0.5 to 1.2 times
// `radius` away.
inline void ScatterOnRing(std::vector<Vec2>& points, int count, float radius)
{
    points.clear();
    if (count <= 0)
        return;
    const int step = 360 / count;
    int angle = 0;
    for (int i = 0; i < count; ++i) {
        angle += step + SideRandom::Range(-step / 3, step / 3);
        const float turn = static_cast<float>(angle) * std::numbers::pi_v<float> / 180;
        points.push_back(SideRandom::Range(0.5f, 1.2f) * radius * Vec2(std::cos(turn), std::sin(turn)));
    }
    std::ranges::shuffle(points, SideRandom());
}

} // namespace game
