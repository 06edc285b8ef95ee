/*
 * Checks both cells, marks their items as swapping and leaves the swap itself to an
 * ItemSwapTransaction.
 */
#include "devtools/edits/GodModeSwapTransaction.h"

#include "board/data/LevelData.h"
#include "board/transactions/ItemSwapTransaction.h"
#include "board/transactions/LevelHardLockData.h"
#include "board/transactions/TransactionManager.h"

namespace game {

GodModeSwapTransaction& GodModeSwapTransaction::SetData(const GridIndex& from, const GridIndex& to)
{
    _from = from;
    _to = to;
    return *this;
}

bool GodModeSwapTransaction::CanMove(const GridIndex& cell) const
{
    const ItemData& itemData = _levelData[cell];
    // An empty cell counts as movable, so an item can be swapped into it. The comparison relies on
    // the order of ItemState: Dropping and all states after it block the move.
    return (itemData.IsNull() || itemData.Has(ItemFeatures::Swipeable)) &&
           itemData.State < ItemState::Dropping && !_levelHardLockData.IsLocked(cell);
}

Task<> GodModeSwapTransaction::Start()
{
    // Only the start needs an item. The checks run here and not in SetData, because the board can
    // change while the transaction is queued.
    if (!_levelData[_from].IsItem() || !CanMove(_from) || !CanMove(_to))
        co_return;
    // An empty destination has no item to mark.
    for (const GridIndex& cell : {_from, _to})
        if (_levelData[cell].IsItem())
            _levelData.GetRef(cell).State = ItemState::Swapping;
    _tm.AddAndStart(_tm.CreateTransaction<ItemSwapTransaction>().SetData(_from, _to));
}

} // namespace game
