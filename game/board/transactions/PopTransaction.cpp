/*
 * Keeps copies of the item's record and the cause, then removes the item as soon as it starts,
 * without a wait.
 */
#include "board/transactions/PopTransaction.h"

#include "board/level/Level.h"
#include "board/transactions/TransactionPool.h"

namespace game {

POOLED_TRANSACTION(PopTransaction, 128);

PopTransaction& PopTransaction::SetData(const ItemData& itemData, const PopSource& popSource)
{
    _itemData = itemData;
    _popSource = popSource;
    return *this;
}

Task<> PopTransaction::Start()
{
    _level.RemoveItemDataAndDespawn(_itemData);
    co_return;
}

} // namespace game
