#pragma once

#include "board/items/Item.h"

namespace game {

// What large matches make. It pops when it is tapped or swiped, and with what strikes it.
class SpecialItem : public Item {
public:
    ItemFeatures Features() const override { return ItemFeatures::SpecialItem; }
    Transaction* CreatePopTransaction(const ItemData& itemData, const PopSource& popSource) override;
    // No goal asks for them.
    Transaction* CreatePopCollectTransaction(const ItemData&, const PopSource&, const Vec3&) override
    {
        return nullptr;
    }
    float GetHelibombValue(int) const override { return -80; }
};

} // namespace game
