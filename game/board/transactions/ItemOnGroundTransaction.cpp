/*
 * Looks at a cell when the transaction starts and pops it if the item there qualifies.
 */
#include "board/transactions/ItemOnGroundTransaction.h"

#include "board/data/LevelData.h"
#include "board/level/Level.h"
#include "board/transactions/TransactionPool.h"

namespace game {

POOLED_TRANSACTION(ItemOnGroundTransaction, 18);

ItemOnGroundTransaction& ItemOnGroundTransaction::SetData(const GridIndex& cell)
{
    _cell = cell;
    return *this;
}

Task<> ItemOnGroundTransaction::Start()
{
    // The cell is read now and not in SetData(), as its content may have changed since. A covered
    // cell yields another visible index than its own.
    if (_levelData[_cell].Has(ItemFeatures::PopOnGround) && _levelData.GetVisibleGridIndex(_cell) == _cell)
        _level.Pop(_cell, PopSource(*this));
    co_return;
}

} // namespace game
