/*
 * Prepares an explosion and carries out what its kinds have in common. SetData comes first,
 * because it sets the centre, the turn and the blast on which the other methods work. GoOff then
 * counts, shakes, reports and hits, in that order. Of two explosions, the first enters the
 * statistics and the second tells the live events of both.
 */
#include "specials/SpecialItemPopTransaction.h"

#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "engine/container/SignalBus.h"
#include "mechanics/ItemPool.h"
#include "mechanics/SpreadingItemController.h"
#include "specials/SpecialItem.h"

namespace game {

SpecialItemPopTransaction& SpecialItemPopTransaction::SetData(SpecialItem& item, const ItemData& itemData,
                                                              const PopSource& popSource)
{
    // An item of the board becomes the same Explosion that a caller without an item would pass.
    SetData({.ItemId = item.Id(),
             .Center = itemData.gridIndex,
             .turn = item.IsEnhanced() ? ChargedTurn() : Explosion::Turn::Only},
            popSource);
    _itemData = itemData;
    // Set after the call above, which makes it null.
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
    // The spreading item can come from the transaction that caused this one or from the centre
    // cell. The source must have a transaction, as it is dereferenced here.
    _spreadingItemController.TryInfect(*popSource.transaction, *this);
    _spreadingItemController.TryInfect(*this, explosion.Center);
    return *this;
}

Vec3 SpecialItemPopTransaction::Position() const
{
    return Vec3(_levelPlacementData.GetGridIndexPosition(_explosion.Center), 0);
}

void SpecialItemPopTransaction::GoOff(std::optional<CameraShake> shake, std::initializer_list<Worth> worth)
{
    const Explosion::Turn turn = _explosion.turn;
    // The second explosion is left out, or the statistics would count the pair twice.
    const bool isCharged = turn == Explosion::Turn::First || turn == Explosion::Turn::Both;
    if (isCharged && ItemId::IsDiscoballComboSpecialItem(_explosion.ItemId))
        _lastPlayedLevelData.ItemPopped(_explosion.ItemId);
    else if (isCharged)
        _lastPlayedLevelData.EnhancedSpecialItemPopped(_explosion.ItemId);
    if (shake)
        _bus.Fire(RequestCameraShakeSignal{.Shake = *shake});
    // A rocket with a TNT is worth 3 rockets and 1 TNT. Uncharged it reports just that. Charged,
    // its first explosion reports nothing and its second 6 and 2.
    if (turn != Explosion::Turn::First)
        for (const auto& [itemId, count] : worth)
            if (count > 0)
                Report(itemId, turn == Explosion::Turn::Only ? count : 2 * count);
    // Comes last because this hit can win the level, and the counts must be in by then.
    HitOwnCell();
}

void SpecialItemPopTransaction::Report(int itemId, int count)
{
    ReportAt(Position(), itemId, count);
}

void SpecialItemPopTransaction::ReportAt(const Vec3& position, int itemId, int count)
{
    _bus.Fire(GameplayLiveopsEventSignal{.Progress = GameplayLiveopsProgress::ItemPopped,
                                         .ItemId = itemId,
                                         .Count = count,
                                         .Position = position});
}

void SpecialItemPopTransaction::HitOwnCell()
{
    // Goes through the shared blast, which remembers the hit for the cells that follow.
    _blast.Pop(_explosion.Center, PopSource(*this));
}

// The copy is a local of the coroutine, so it lives through the wait. The second explosion keeps
// the kind and the centre of the first, and starting it is up to the caller.
Task<Explosion> SpecialItemPopTransaction::ShowCopy()
{
    const TemporaryItem copy = _itemPool.SpawnTemporaryItem(_explosion.ItemId);
    copy.SetPosition(Position());
    copy->visualParent().UpdateLayerAndSnap(SortingLayer::L2, SnappingType::Ceiling);
    // The cast isn't checked, so the explosion's id must belong to a SpecialItem.
    co_await static_cast<SpecialItem&>(*copy).ExplodeAgain();

    Explosion second = _explosion;
    second.turn = Explosion::Turn::Second;
    second.IsBlue = true;
    co_return second;
}

void SpecialItemPopTransaction::AddWall(const GridIndex& cell, int ownerId) const
{
    _levelPhantomWallData.AddPhantomWall(PhantomWall::AsSingleGrid(ownerId, cell));
}

} // namespace game
