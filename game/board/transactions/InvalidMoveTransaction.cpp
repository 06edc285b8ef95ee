#include "board/transactions/InvalidMoveTransaction.h"

#include "board/data/LevelData.h"
#include "board/items/Item.h"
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
    VisualParent& visualParent = _itemData.item->visualParent();
    visualParent.UpdateLayerAndSnap(SortingLayer::GroundParticles, SnappingType::Floor);
    _audioManager.PlayOnce("sfx_invalid_move");
    co_await Delay(_itemData.item->visualRoot().PlayInvalidMoveAnimation(_direction));

    // Meanwhile it may have gone, or be in somebody else's hands.
    if (const ItemData& now = _levelData[_itemData.gridIndex]; now == _itemData && !now.IsPopped())
        visualParent.ResetSorting();
}

} // namespace game
