#pragma once

#include "board/items/Item.h"

namespace game {

// Holds a free cell into which a spreading item may grow, so that goals and helibombs can look for it.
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
