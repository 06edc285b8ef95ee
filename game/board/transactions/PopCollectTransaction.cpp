#include "board/transactions/PopCollectTransaction.h"

#include "board/level/Level.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/TransactionPool.h"
#include "engine/scene/Transform.h"
#include "mechanics/ItemPool.h"

namespace game {

POOLED_TRANSACTION(PopCollectTransaction, 32);

PopCollectTransaction& PopCollectTransaction::SetData(const ItemData& itemData, const Vec3& collectPosition,
                                                      const PopSource& popSource)
{
    PopTransaction::SetData(itemData, popSource);
    _collectPosition = collectPosition;
    return *this;
}

Task<> PopCollectTransaction::Start()
{
    const Vec3 start = _itemData.item->transform().Position();
    _level.CollectGoalItem(_itemData);
    _level.RemoveItemDataAndDespawn(_itemData);

    // The item is back in its pool, so a copy flies. The copy goes back when this scope ends.
    const TemporaryItem copy = _itemPool.SpawnTemporaryItem(_itemData.Id);
    copy.SetPosition(start);
    copy->visualParent().SetLayerForGoalCollect();

    // The items of one match leave one after the other.
    const Seconds delay = 0.1s * _popSource.PopIndex;
    Transform& transform = copy->transform();
    transform.ScaleTo(1.2f, 0.4s, Ease::Linear)
        .Then(transform.ScaleTo(0.75f, 0.4s, Ease::Linear))
        .SetDelay(delay);
    co_await transform.MoveTo(_collectPosition, 0.8s, Ease::InBack(1.15f)).SetDelay(delay);

    _level.OnItemCollected(_itemData.GoalId, GoalHit::Played);
}

} // namespace game
