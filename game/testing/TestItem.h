#pragma once

#include "board/items/Item.h"

namespace game {

// Any kind of item, without a look: it follows the rules of its family and pops at once.
class TestItem : public Item {
public:
    ItemFeatures Features() const override;
    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
    Transaction* CreatePopCollectTransaction(const ItemData& itemData, const PopSource& popSource,
                                             const Vec3& collectPosition) override;
    float GetHelibombValue(int) const override { return 0; }
};

} // namespace game
