/*
 * Walls off all cells of the item, counts it if asked to, removes it and then waits for the rest
 * time. The wall is registered under the transaction's own Id.
 */
#include "board/transactions/InPlacePopTransaction.h"

#include "board/items/IMultiGrid.h"
#include "board/items/Item.h"
#include "board/level/Level.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"

namespace game {

POOLED_TRANSACTION(InPlacePopTransaction, 64);

InPlacePopTransaction& InPlacePopTransaction::SetData(const ItemData& itemData, const PopSource& popSource,
                                                      GoalCount count, Seconds rest)
{
    PopTransaction::SetData(itemData, popSource);
    _count = count;
    _rest = rest;
    return *this;
}

Task<> InPlacePopTransaction::Start()
{
    // Has to come before the removal, because AddWall() asks the item itself for its size.
    AddWall();
    if (_count == GoalCount::One) {
        _level.CollectGoalItem(_itemData);
        _level.OnItemCollected(_itemData.GoalId, GoalHit::Silent);
    }
    _level.RemoveItemDataAndDespawn(_itemData);
    co_await Delay(_rest);
}

void InPlacePopTransaction::AddWall() const
{
    // An item that isn't an IMultiGrid covers just the cell in its record.
    const auto* const multiGrid = dynamic_cast<const IMultiGrid*>(_itemData.item);
    const GridIndex& first = multiGrid != nullptr ? multiGrid->MainGridIndex() : _itemData.gridIndex;
    const int width = multiGrid != nullptr ? multiGrid->Width() : 1;
    const int height = multiGrid != nullptr ? multiGrid->Height() : 1;
    // Both ends belong to the wall, hence the - 1: a main cell (3, 4) with width 2 and height 2
    // gives (3, 4) to (4, 5).
    _levelPhantomWallData.AddPhantomWall({.OwnerTransactionId = Id(),
                                          .StartX = first.X,
                                          .StartY = first.Y,
                                          .EndX = first.X + width - 1,
                                          .EndY = first.Y + height - 1});
}

} // namespace game
