#pragma once

#include "board/items/Item.h"

namespace game {

// Holds the place of an empty cell that is covered, so that nothing falls into it. It can't be seen or hit.
class StaticProxyItem : public Item {
public:
    bool CanBeHit(const GridIndex&, const PopSource&) const override { return false; }
    Transaction* CreatePopTransaction(const ItemData&, const PopSource&) override { return nullptr; }
    float GetHelibombValue(int) const override { return 0; }
};

} // namespace game
