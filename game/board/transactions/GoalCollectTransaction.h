#pragma once

#include "board/items/ItemData.h"
#include "board/transactions/Transaction.h"
#include "engine/Inject.h"

namespace game {

class Level;

// Counts an item for its goal while it stays on the board: for a hit, or because it has come.
class GoalCollectTransaction : public Transaction {
public:
    GoalCollectTransaction& SetData(const ItemData& itemData);

    Task<> Start() override;

private:
    Level& _level = inject;

    ItemData _itemData;
};

} // namespace game
