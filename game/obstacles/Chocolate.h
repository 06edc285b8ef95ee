#pragma once

#include "obstacles/TileableObstacle.h"

namespace game {

// Chocolate with up to two layers. In neighbouring cells it looks like one bar.
class Chocolate : public TileableObstacle {
public:
    void OnWrongTap() override {}
};

} // namespace game
