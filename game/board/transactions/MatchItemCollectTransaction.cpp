/*
 * Adds the burst and its sound to the collecting pop of the base class, as far as the transaction
 * that caused the pop lets the player see them.
 */
#include "board/transactions/MatchItemCollectTransaction.h"

#include "board/items/MatchItem.h"
#include "board/transactions/TransactionPool.h"

namespace game {

POOLED_TRANSACTION(MatchItemCollectTransaction, 128);

Task<> MatchItemCollectTransaction::Start()
{
    const PopShow show = _popSource.transaction->ShowOfPoppedItems();
    if (auto* const matchItem = dynamic_cast<MatchItem*>(_itemData.item);
        matchItem != nullptr && show != PopShow::None) {
        matchItem->PlayPopEffect();
        if (show == PopShow::Full)
            matchItem->PlayPopSound(_popSource.CascadeDepth);
    }
    // Comes last, because the base class despawns the item that plays the effect.
    return PopCollectTransaction::Start();
}

} // namespace game
