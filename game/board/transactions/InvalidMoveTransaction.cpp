/*
 * Lifts the item out of the order of its cell, plays sound and animation, and puts it back when
 * the animation is over.
 */
#include "board/transactions/InvalidMoveTransaction.h"

#include "board/items/ItemHandle.h"
#include "board/items/VisualRoot.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"
#include "ui/audio/AudioManager.h"

namespace game {

POOLED_TRANSACTION(InvalidMoveTransaction, 16);

InvalidMoveTransaction& InvalidMoveTransaction::SetData(const ItemData& itemData, Vec2 direction)
{
    _itemData = itemData;
    _direction = direction;
    return *this;
}

Task<> InvalidMoveTransaction::Start()
{
    Item& item = *_itemData.item;
    // The item may be gone after the wait, so from then on it is reached through this handle and
    // no longer through `item`.
    const ItemHandle handle(item);
    item.visualParent().UpdateLayerAndSnap(SortingLayer::GroundParticles, SnappingType::Floor);
    _audioManager.PlayOnce("sfx_invalid_move");
    item.OnInvalidMove();
    co_await Delay(item.visualRoot().PlayInvalidMoveAnimation(_direction));
    if (handle)
        handle->visualParent().ResetSorting();
}

} // namespace game
