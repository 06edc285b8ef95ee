/*
 * Passes the list from SetData() on in a single signal, null entries included, and ends at once.
 */
#include "board/transactions/ItemEnteredGridTransaction.h"

#include "board/level/LevelSignals.h"
#include "board/transactions/TransactionPool.h"
#include "engine/container/SignalBus.h"

namespace game {

POOLED_TRANSACTION(ItemEnteredGridTransaction, 16);

ItemEnteredGridTransaction& ItemEnteredGridTransaction::SetData(const std::vector<Item*>& enteredItems)
{
    // Copied, so the caller may change its list before the transaction starts.
    _enteredItems = enteredItems;
    return *this;
}

Task<> ItemEnteredGridTransaction::Start()
{
    _bus.Fire(ItemEnteredGridSignal{.EnteredItems = _enteredItems});
    co_return;
}

} // namespace game
