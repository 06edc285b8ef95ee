/*
 * Merges two special items: the swiped one slides onto the target, then PopCombo puts their
 * combination into the target's cell and pops it. SetData must come before Start, since everything
 * here reads _swiped and _target. Start closes both cells, sets the tweens going without awaiting
 * them, and sleeps for as long as the slide lasts. PopCombo has to come after that, because it
 * despawns the swiped item that the slide moves.
 */
#include "specials/combo/ComboMergeTransaction.h"

#include "app/util/MathExtensions.h"
#include "board/data/ItemId.h"
#include "board/effects/EffectsManager.h"
#include "board/items/VisualRoot.h"
#include "board/level/Level.h"
#include "board/level/LevelInputSystem.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"
#include "engine/scene/Transform.h"
#include "specials/SpecialItem.h"
#include "specials/enhanced/EnhancedManager.h"
#include "ui/audio/AudioManager.h"

#include <optional>

namespace game {

POOLED_TRANSACTION(ComboMergeTransaction, 2);

namespace {

struct Pace {
    // From the swipe to the pop.
    Seconds Slide = 83ms;
    // How long both cells stay closed after the pop.
    Seconds Rest = 100ms;
};

// Fields that a case leaves out keep the defaults of Pace: two TNTs still slide for 83 ms, but
// have no rest after the pop.
Pace PaceOf(int combo)
{
    switch (combo) {
    case ItemId::TNTTNT:
    case ItemId::DiscoballHelibomb:
    case ItemId::DiscoballRocket:
    case ItemId::DiscoballTNT:
        return {.Rest = 0s};
    case ItemId::HelibombHelibomb:
    case ItemId::RocketHelibomb:
    case ItemId::TNTHelibomb:
        return {.Slide = 64ms, .Rest = 200ms};
    case ItemId::DiscoballDiscoball:
        return {.Slide = 103ms, .Rest = 0s};
    default:
        return {};
    }
}

// The pair of helibombs is tested first, because a swiped helibomb would otherwise get the linear
// default.
Ease SlideEaseOf(int swiped, int combo)
{
    if (combo == ItemId::HelibombHelibomb)
        return Ease::OutQuad;
    switch (swiped) {
    case ItemId::Rocket:
        return Ease::OutSine;
    case ItemId::Discoball:
        return Ease::OutQuad;
    default:
        return Ease::Linear;
    }
}

} // namespace

ComboMergeTransaction& ComboMergeTransaction::SetData(const ItemData& swiped, const ItemData& target)
{
    _swiped = swiped;
    _target = target;
    return *this;
}

Task<> ComboMergeTransaction::Start()
{
    const int combo = ItemId::GetCombo(_swiped.Id, _target.Id);
    const Pace pace = PaceOf(combo);
    // A discoball locks the input from the swipe on.
    std::optional<InputLock> inputLock;
    // The lock lives in the coroutine's frame, outside this if, so it is held across the waits
    // below until Start ends.
    if (_swiped.Id == ItemId::Discoball || _target.Id == ItemId::Discoball)
        inputLock.emplace(_levelInputSystem, *this);
    AddWalls();
    // The one that is raised first lies above the other.
    for (const SpecialItem* const item : {&Swiped(), &Target()})
        item->visualParent().UpdateLayerAndSnap(SortingLayer::L2, SnappingType::Ceiling);
    // A TNT leans into its way.
    if (_swiped.Id == ItemId::TNT)
        Swiped().TurnTo(Direction());
    if (combo == ItemId::RocketHelibomb)
        LoadRocket();
    else
        Swiped().Slide();
    BlowWind();
    // This isn't awaited. The delays in either branch below add up to pace.Slide, such as 32 + 32
    // ms for two helibombs, so that the pop falls at the end of the slide.
    Swiped().transform().MoveTo(Target().transform().Position(), pace.Slide, SlideEaseOf(_swiped.Id, combo));
    // A helibomb gets ready for what comes to it, another helibomb a little later.
    if (combo == ItemId::HelibombHelibomb) {
        _audioManager.PlayOnce("sfx_helibomb_helibomb_merge");
        co_await Delay(pace.Slide / 2);
        Target().Slide();
        co_await Delay(pace.Slide / 2);
    } else {
        // The combination alone doesn't tell which of the two was swiped, so that is checked as
        // well.
        if (combo == ItemId::TNTHelibomb && _swiped.Id == ItemId::TNT)
            Target().Slide();
        co_await Delay(pace.Slide);
    }
    PopCombo();
    if (pace.Rest > 0s)
        co_await Delay(pace.Rest);
}

// The rocket turns round. A helibomb that is swiped onto it rises a little, and both grow.
void ComboMergeTransaction::LoadRocket() const
{
    constexpr Seconds duration = 83ms;
    const bool isRocketSwiped = _swiped.Id == ItemId::Rocket;
    (isRocketSwiped ? Target() : Swiped()).Slide();
    // The visual root is animated rather than the item's own transform, which Start moves at the
    // same time.
    Transform& rocket = (isRocketSwiped ? Swiped() : Target()).visualRoot().transform();
    rocket.RotateBy(180, duration, Ease::OutCubic);
    if (isRocketSwiped)
        return;
    rocket.ScaleTo(1.2f, duration, Ease::InQuart);
    Transform& helibomb = Swiped().visualRoot().transform();
    helibomb.ScaleTo(1.1f, duration);
    // Only a sideways swipe gets the rise; in a vertical one the slide itself runs along y.
    if (Direction().x != 0)
        helibomb.LocalMoveYTo(0.05f, duration, Ease::Linear);
}

// The wind blows when a helibomb is swiped, or a TNT onto a helibomb.
void ComboMergeTransaction::BlowWind() const
{
    if (_swiped.Id != ItemId::Helibomb && (_swiped.Id != ItemId::TNT || _target.Id != ItemId::Helibomb))
        return;
    if (Effect* const wind = _effectsManager.PlayAsChild("effect_swap_wind", Swiped()))
        wind->transform().SetRotation(GetZAxisAngleInDegrees(Direction()));
}

// The cast is unchecked: SetData must be given special items, and the reference holds only while
// the item is on the board.
SpecialItem& ComboMergeTransaction::Swiped() const
{
    return static_cast<SpecialItem&>(*_swiped.item);
}

SpecialItem& ComboMergeTransaction::Target() const
{
    return static_cast<SpecialItem&>(*_target.item);
}

// Rows count downwards while the world's y points up, so Y is subtracted the other way round: from
// (3, 4) to (3, 5) gives (0, -1). The length is 1 only for neighbouring cells.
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
    // From here on the returned data describes the live item, and _target the one that it
    // replaced. Turning and enhancing come before Level::Pop, so that the pop finds the item
    // ready.
    const ItemData combo =
        _level.ReplaceItem(_target, ItemId::GetCombo(_swiped.Id, _target.Id), SpawnSource::Combo);
    auto& item = static_cast<SpecialItem&>(*combo.item);
    item.TurnTo(Direction());
    if (_enhancedManager.IsActive())
        item.ActivateEnhanced();
    _level.Pop(combo.gridIndex, PopSource::OfPlayer(*this));
}

} // namespace game
