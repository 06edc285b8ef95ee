/*
 * Keeps a handle to an item and a function, and calls the function with the item when the
 * transaction starts.
 */
#include "board/transactions/ItemEventTransaction.h"

#include "board/transactions/TransactionManager.h"
#include "board/transactions/TransactionPool.h"

#include <utility>

namespace game {

POOLED_TRANSACTION(ItemEventTransaction, 256);

ItemEventTransaction& ItemEventTransaction::SetData(Item& item, Event event)
{
    _item = ItemHandle(item);
    _event = std::move(event);
    return *this;
}

Task<> ItemEventTransaction::Start()
{
    // The item can leave between queueing and start, so the handle is tested just before the call.
    if (_item)
        _event(*_item);
    co_return;
}

void TellAfterGameLoop(TransactionManager& tm, Item& item, ItemEventTransaction::Event event)
{
    tm.AddPostGameLoopTransaction(
        tm.CreateTransaction<ItemEventTransaction>().SetData(item, std::move(event)));
}

} // namespace game
