#include "board/transactions/MatchItemCollectTransaction.h"

#include "board/items/MatchItem.h"
#include "board/transactions/TransactionPool.h"

namespace game {

POOLED_TRANSACTION(MatchItemCollectTransaction, 128);

Task<> MatchItemCollectTransaction::Start()
{
    const Transaction& source = *_popSource.transaction;
    const PopShow show = source.ShowOfPoppedItems();
    if (auto* const matchItem = dynamic_cast<MatchItem*>(_itemData.item);
        matchItem != nullptr && show != PopShow::None) {
        matchItem->PlayPopEffect();
        if (show == PopShow::Full)
            matchItem->PlayPopSound(IslandMatchTransaction::CauseOf(source));
    }
    return PopCollectTransaction::Start();
}

} // namespace game
