#pragma once

#include "board/items/Item.h"

namespace game {

// Holds the place of an empty cell that is covered, so that nothing falls into it. It can't be seen or hit.
class StaticProxyItem : public Item {
public:
    ItemFeatures Features() const override { return ItemFeatures::Static; }
    bool CanBeHit(const GridIndex&, const PopSource&) const override { return false; }
    Transaction* CreatePopTransaction(const ItemData&, const PopSource&) override { return nullptr; }
    Transaction* CreatePopCollectTransaction(const ItemData&, const PopSource&, const Vec3&) override
    {
        return nullptr;
    }
    float GetHelibombValue(int) const override { return 0; }
};

} // namespace game
