/*
 * Walls off the item's cell, counts and removes the item, then stays alive for PostPopDelay().
 */
#include "board/transactions/InPlacePopCollectTransaction.h"

#include "board/level/Level.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"

namespace game {

POOLED_TRANSACTION(InPlacePopCollectTransaction, 64);

Task<> InPlacePopCollectTransaction::Start()
{
    // The wall goes up before the item is removed, so the cell is never empty without it.
    _levelPhantomWallData.AddPhantomWall(PhantomWall::AsSingleGrid(Id(), _itemData.gridIndex));
    _level.CollectGoalItem(_itemData);
    _level.OnItemCollected(_itemData.GoalId, GoalHit::Silent);
    _level.RemoveItemDataAndDespawn(_itemData);
    co_await Delay(PostPopDelay());
}

} // namespace game
