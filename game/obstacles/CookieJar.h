#pragma once

#include "obstacles/Obstacle.h"

namespace game {

// Falls and can be swapped like a piece, but never matches. Its shards keep the cell empty for a moment.
class CookieJar : public Obstacle {
public:
    ItemFeatures Features() const override { return ItemFeatures::CookieJar; }
    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
    Transaction* CreatePopCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                             const Vec3& collectPosition) override;
};

} // namespace game
