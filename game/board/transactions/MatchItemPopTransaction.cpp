/*
 * Pops a piece in one of two ways. If the cause wants less than the full show, the piece goes at
 * once, with or without a burst. Otherwise it bursts and is hidden, but keeps its cell until a
 * wait is over.
 */
#include "board/transactions/MatchItemPopTransaction.h"

#include "board/items/MatchItem.h"
#include "board/items/VisualRoot.h"
#include "board/level/Level.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"

namespace game {

POOLED_TRANSACTION(MatchItemPopTransaction, 256);

Task<> MatchItemPopTransaction::Start()
{
    auto* const matchItem = dynamic_cast<MatchItem*>(_itemData.item);
    // Asked before any wait, since the pointer to the causing transaction is only valid while that
    // runs.
    if (const PopShow show = _popSource.transaction->ShowOfPoppedItems(); show != PopShow::Full) {
        if (matchItem != nullptr && show == PopShow::Burst)
            matchItem->PlayPopEffect();
        _level.RemoveItemDataAndDespawn(_itemData);
        co_return;
    }

    const bool isCascade = _popSource.CascadeDepth > 0;
    if (isCascade)
        co_await Delay(32ms);

    if (matchItem != nullptr) {
        matchItem->PlayPopEffect();
        matchItem->PlayPopSound(_popSource.CascadeDepth);
    }
    // The burst takes the place of the piece. Nothing falls into it for a moment.
    _itemData.item->visualRoot().Hide();
    // A cascade takes 32 + 224 = 256 ms in all, a pop by other causes 140 ms.
    co_await Delay(isCascade ? 224ms : 140ms);
    _level.RemoveItemDataAndDespawn(_itemData);
}

} // namespace game
