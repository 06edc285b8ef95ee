#include "board/transactions/MatchItemPopTransaction.h"

#include "board/items/MatchItem.h"
#include "board/items/MatchItemVisualRoot.h"
#include "board/level/Level.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"

namespace game {

POOLED_TRANSACTION(MatchItemPopTransaction, 256);

Task<> MatchItemPopTransaction::Start()
{
    auto* const matchItem = dynamic_cast<MatchItem*>(_itemData.item);
    if (const PopShow show = _popSource.transaction->ShowOfPoppedItems(); show != PopShow::Full) {
        if (matchItem != nullptr && show == PopShow::Burst)
            matchItem->PlayPopEffect();
        _level.RemoveItemDataAndDespawn(_itemData);
        co_return;
    }

    const bool isCascade = _popSource.CascadeDepth > 0;
    if (isCascade)
        co_await Delay(32ms);

    const Seconds duration = isCascade ? 224ms : 140ms;
    if (matchItem != nullptr)
        matchItem->PlayPopSound(_popSource.CascadeDepth);
    _itemData.item->visualRoot().PlayPopAnimation(duration);
    if (auto* visualRoot = dynamic_cast<MatchItemVisualRoot*>(&_itemData.item->visualRoot()))
        visualRoot->PlayPopGlow(duration);
    // The burst starts halfway through the pop.
    co_await Delay(duration / 2);
    if (matchItem != nullptr)
        matchItem->PlayPopEffect();
    co_await Delay(duration / 2);
    _level.RemoveItemDataAndDespawn(_itemData);
}

} // namespace game
