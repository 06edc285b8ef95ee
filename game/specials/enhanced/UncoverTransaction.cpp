#include "specials/enhanced/UncoverTransaction.h"

#include "board/items/Item.h"
#include "board/level/Level.h"
#include "board/transactions/TransactionPool.h"

namespace game {

POOLED_TRANSACTION(UncoverTransaction, 1);

UncoverTransaction& UncoverTransaction::SetData(const GridIndex& cell)
{
    _cell = cell;
    return *this;
}

Task<> UncoverTransaction::Start()
{
    const PopSource source(*this);
    for (GridIndex blocker = _levelData.GetMatchBlocker(_cell); !blocker.IsNull();
         blocker = _levelData.GetMatchBlocker(_cell)) {
        const Item& item = *_levelData[blocker].item;
        const int health = item.CurrentHealth();
        _level.Pop(blocker, source);
        // An item that loses no health would keep this loop going for ever.
        if (item.CurrentHealth() == health)
            co_return;
    }
}

} // namespace game
