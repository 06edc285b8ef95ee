#pragma once

#include "obstacles/Obstacle.h"

namespace game {

// Falls and can be swapped like a piece, but never matches. Its shards keep the cell empty for a moment.
class CookieJar : public Obstacle {
protected:
    Seconds PopRest(GoalCount) const override { return 200ms; }
};

} // namespace game
