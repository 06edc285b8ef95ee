/*
 * Hands the stored item record to the level, first to collect it for the goal and then to report
 * its GoalId as a silent hit, without waiting.
 */
#include "board/transactions/GoalCollectTransaction.h"

#include "board/level/Level.h"
#include "board/transactions/TransactionPool.h"

namespace game {

POOLED_TRANSACTION(GoalCollectTransaction, 8);

GoalCollectTransaction& GoalCollectTransaction::SetData(const ItemData& itemData)
{
    _itemData = itemData;
    return *this;
}

Task<> GoalCollectTransaction::Start()
{
    _level.CollectGoalItem(_itemData);
    _level.OnItemCollected(_itemData.GoalId, GoalHit::Silent);
    co_return;
}

} // namespace game
