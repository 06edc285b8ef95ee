#include "specials/SpecialItemPopTransaction.h"

#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/LastPlayedLevelData.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "engine/SignalBus.h"
#include "mechanics/ItemPool.h"
#include "mechanics/SpreadingItemController.h"
#include "specials/SpecialItem.h"

namespace game {

SpecialItemPopTransaction& SpecialItemPopTransaction::SetData(SpecialItem& item, const ItemData& itemData,
                                                              const PopSource& popSource)
{
    SetData({.ItemId = item.Id(), .Center = itemData.gridIndex, .PopCount = item.IsEnhanced() ? 0 : 1},
            popSource);
    _itemData = itemData;
    _item = &item;
    return *this;
}

SpecialItemPopTransaction& SpecialItemPopTransaction::SetData(const Explosion& explosion,
                                                              const PopSource& popSource)
{
    PopTransaction::SetData({}, popSource);
    _item = nullptr;
    _explosion = explosion;
    _blast.Begin(explosion.ItemId);
    _spreadingItemController.TryInfect(*popSource.transaction, *this);
    _spreadingItemController.TryInfect(*this, explosion.Center);
    return *this;
}

Vec3 SpecialItemPopTransaction::Position() const
{
    return Vec3(_levelPlacementData.GetGridIndexPosition(_explosion.Center), 0);
}

void SpecialItemPopTransaction::AddWall(const GridIndex& cell, int ownerId) const
{
    _levelPhantomWallData.AddPhantomWall(PhantomWall::AsSingleGrid(ownerId, cell));
}

void SpecialItemPopTransaction::ShakeCamera(CameraShake shake) const
{
    _bus.Fire(RequestCameraShakeSignal{.Shake = shake});
}

void SpecialItemPopTransaction::ReportPop(int itemId, int count) const
{
    if (!IsFirstOfTwo())
        Report(itemId, _explosion.PopCount * count);
}

void SpecialItemPopTransaction::Report(int itemId, int count) const
{
    _bus.Fire(GameplayLiveopsEventSignal{.Progress = GameplayLiveopsProgress::ItemPopped,
                                         .ItemId = itemId,
                                         .Count = count,
                                         .Position = Position()});
}

Task<Explosion> SpecialItemPopTransaction::ShowCopy()
{
    if (!ItemId::IsDiscoballComboSpecialItem(_explosion.ItemId))
        _lastPlayedLevelData.EnhancedSpecialItemPopped(_explosion.ItemId);
    const TemporaryItem copy = _itemPool.SpawnTemporaryItem(_explosion.ItemId);
    copy.SetPosition(Position());
    copy->visualParent().UpdateLayerAndSnap(SortingLayer::L2, SnappingType::Ceiling);
    co_await static_cast<SpecialItem&>(*copy).ExplodeAgain();

    Explosion second = _explosion;
    second.IsBlue = true;
    second.PopCount = 2;
    co_return second;
}

} // namespace game
