#pragma once

#include "obstacles/TileableObstacle.h"

namespace game {

class Level;

// Lies under the pieces with up to three layers. A piece that pops on it breaks one of them.
class Biscuit : public TileableObstacle {
public:
    float GetHelibombValue(int) const override { return 80; }
    void OnBroadcastPop(const ItemData& itemData, const PopSource& popSource) override;
    void OnWrongTap() override {}

private:
    Level& _level = inject;
};

} // namespace game
