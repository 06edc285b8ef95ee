#pragma once

#include "obstacles/TileableObstacle.h"

namespace game {

// A bar of chocolate over as many cells as it covers, with up to two layers on each.
class Chocolate : public TileableObstacle {
public:
    ItemFeatures Features() const override { return ItemFeatures::Chocolate; }
    void OnWrongTap() override {}
};

} // namespace game
