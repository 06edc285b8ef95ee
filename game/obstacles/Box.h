#pragma once

#include "obstacles/Obstacle.h"

namespace game {

// A box of wood with up to four layers. An action breaks only one layer, however many sides of the box it
// reaches.
class Box : public Obstacle {
public:
    bool ShouldRejectSameTransaction(const PopSource&) const override { return true; }
    void OnHit(const GridIndex& hitGridIndex, const PopSource& popSource) override;
    void OnWrongTap() override {}
};

} // namespace game
