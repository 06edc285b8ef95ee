#pragma once

#include "board/items/Item.h"

namespace game {

// Marks a cell into which the spreading item may still grow, so that a helibomb that carries it can choose
// the cell as its target.
class EmptySpreadingItem : public Item {
public:
    void Initialize(int goalId, int helibombValue);

    int GoalId() const override { return _goalId; }
    bool CanBeHit(const GridIndex&, const PopSource&) const override { return false; }
    Transaction* CreatePopTransaction(const ItemData&, const PopSource&) override { return nullptr; }
    float GetHelibombValue(int) const override { return _helibombValue; }

private:
    int _goalId = 0;
    float _helibombValue = 0;
};

} // namespace game
