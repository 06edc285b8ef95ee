#pragma once

#include "board/items/ItemData.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class ComboMergeTransaction;
class Level;
class MeritocracyData;
class SpreadingItemController;
class TransactionManager;

// The player has swiped one special item onto another. That is a move, and what they make together begins.
class ComboSwipeTransaction : public Transaction {
public:
    ComboSwipeTransaction& SetData(const ItemData& swiped, const ItemData& target);

    Task<> Start() override;

private:
    ComboMergeTransaction& CreateMerge();

    Level& _level = inject;
    MeritocracyData& _meritocracyData = inject;
    SpreadingItemController& _spreadingItemController = inject;
    TransactionManager& _tm = inject;

    ItemData _swiped;
    ItemData _target;
};

} // namespace game
