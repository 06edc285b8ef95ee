#pragma once

#include "board/items/ItemData.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class Level;

// Counts an item for its goal without taking it off the board: at a hit (donuts, cans), or because it has
// appeared (jam).
class GoalCollectTransaction : public Transaction {
public:
    GoalCollectTransaction& SetData(const ItemData& itemData);

    Task<> Start() override;

private:
    Level& _level = inject;

    ItemData _itemData;
};

} // namespace game
