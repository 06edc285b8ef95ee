#include "specials/combo/ComboMergeTransaction.h"

#include "app/util/MathExtensions.h"
#include "board/data/ItemId.h"
#include "board/effects/EffectsManager.h"
#include "board/level/Level.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"
#include "engine/scene/Transform.h"
#include "specials/SpecialItem.h"
#include "specials/enhanced/EnhancedManager.h"

namespace game {

POOLED_TRANSACTION(ComboMergeTransaction, 2);

ComboMergeTransaction& ComboMergeTransaction::SetData(const ItemData& swiped, const ItemData& target)
{
    _swiped = swiped;
    _target = target;
    return *this;
}

Task<> ComboMergeTransaction::Start()
{
    AddWalls();
    // The one that is raised first lies above the other.
    for (const SpecialItem* const item : {&Swiped(), &Target()})
        item->visualParent().UpdateLayerAndSnap(SortingLayer::L2, SnappingType::Ceiling);
    Swiped().Slide(Direction());
    BlowWind();
    Swiped().transform().MoveTo(Target().transform().Position(), SlideTime, Ease::OutSine);
    co_await Delay(SlideTime);
    PopCombo();
    co_await Delay(100ms);
}

// The wind blows when a helibomb is swiped, or a TNT onto a helibomb.
void ComboMergeTransaction::BlowWind() const
{
    if (_swiped.Id != ItemId::Helibomb && (_swiped.Id != ItemId::TNT || _target.Id != ItemId::Helibomb))
        return;
    if (Effect* const wind = _effectsManager.PlayAsChild("effect_swap_wind", Swiped()))
        wind->transform().SetRotation(GetZAxisAngleInDegrees(Direction()));
}

SpecialItem& ComboMergeTransaction::Swiped() const
{
    return static_cast<SpecialItem&>(*_swiped.item);
}

SpecialItem& ComboMergeTransaction::Target() const
{
    return static_cast<SpecialItem&>(*_target.item);
}

Vec2 ComboMergeTransaction::Direction() const
{
    return {_target.gridIndex.X - _swiped.gridIndex.X, _swiped.gridIndex.Y - _target.gridIndex.Y};
}

void ComboMergeTransaction::AddWalls() const
{
    for (const GridIndex& cell : {_swiped.gridIndex, _target.gridIndex})
        _levelPhantomWallData.AddPhantomWall(PhantomWall::AsSingleGrid(Id(), cell));
}

void ComboMergeTransaction::PopCombo()
{
    _level.RemoveItemDataAndDespawn(_swiped);
    const ItemData combo =
        _level.ReplaceItem(_target, ItemId::GetCombo(_swiped.Id, _target.Id), SpawnSource::Combo);
    auto& item = static_cast<SpecialItem&>(*combo.item);
    item.TurnTo(Direction());
    if (_enhancedManager.IsActive())
        item.ActivateEnhanced();
    _level.Pop(combo.gridIndex, PopSource::OfPlayer(*this));
}

} // namespace game
