/*
 * Runs one explosion of a rocket, from the item's clip until the last half is out of sight. Start
 * walls off the cell, plays the clip, then launches the halves of each axis and leaves it to
 * OpenWay to remove that axis's walls when its counters allow it. If a blue copy follows, PopAgain
 * runs alongside and starts a second transaction of this class. The halves point into _axes, so
 * this transaction has to wait for all of them before it ends.
 */
#include "specials/rocket/RocketPopTransaction.h"

#include "app/persistence/Prefs.h"
#include "board/data/ItemId.h"
#include "board/effects/EffectsManager.h"
#include "board/level/Level.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "engine/scene/Transform.h"
#include "mechanics/SpreadingItemController.h"
#include "specials/rocket/Rocket.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>

namespace game {

POOLED_TRANSACTION(RocketPopTransaction, 16);

Task<> RocketPopTransaction::Start()
{
    _kind = &Rocket::KindOf(explosion().ItemId);
    // Each axis has its own owner, so that its walls can be removed without those of the others.
    for (RocketAxis& axis : _axes)
        if (axis.WallOwnerId == 0)
            axis.WallOwnerId = _levelPhantomWallData.MakeOwner();
    // The wall stands before the clip is awaited, so that nothing falls into the cell meanwhile.
    AddWall(explosion().Center, _axes[0].WallOwnerId);
    if (item() != nullptr) {
        PutIntoCell();
        PlaySound();
        co_await item()->Explode();
        _level.RemoveItemDataAndDespawn(_itemData);
    }
    const Task<> second = IsFirstOfTwo() ? PopAgain() : Task<>();

    if (const std::string_view effect = explosion().IsBlue ? _kind->BlueEffect : _kind->Effect;
        !effect.empty())
        _effectsManager.PlayAt(effect, Position());
    _audioManager.PlayOnce("sfx_half_rocket_pop");
    GoOff(_kind->Shake, {Worth(ItemId::Rocket, _kind->RocketCount), Worth(ItemId::TNT, _kind->TNTCount)});
    std::array<Task<>, 4> ways;
    for (std::size_t i = 0; i < _kind->Axes.size(); ++i) {
        // Launch has to come before OpenWay. It sets IsColumn and raises the counters; with
        // counters still at 0 the way would count as free at once.
        Launch(_axes[i], _kind->Axes[i]);
        // A row that stays closed gets no OpenWay here. The second explosion uses the same owner
        // and removes the walls of both.
        if (i > 0 || !KeepsRowClosed())
            ways[i] = OpenWay(&_axes[i]);
    }
    if (item() != nullptr && _kind->KeepsCellClosed) {
        // This wall belongs to the transaction itself, so it stays when OpenWay removes those of
        // the axes.
        AddWall(explosion().Center);
        co_await Until(
            [this] { return std::ranges::all_of(_axes, [](auto& axis) { return axis.OnBoard == 0; }); });
        _levelPhantomWallData.RemovePhantomWall(PhantomWall::AsSingleGrid(Id(), explosion().Center));
    }
    for (const Task<>& way : ways)
        co_await way;
    co_await Until(
        [this] { return std::ranges::all_of(_axes, [](auto& axis) { return axis.InSight == 0; }); });
    co_await second;
}

bool RocketPopTransaction::KeepsRowClosed() const
{
    return IsFirstOfTwo() && _kind->KeepsRowClosed;
}

Task<> RocketPopTransaction::PopAgain()
{
    // The first axis may open its walls during the delay, so the cell needs one with an owner of
    // its own to stay closed.
    if (!_kind->OpensCellBetween)
        AddWall(explosion().Center);
    co_await Delay(_kind->SecondPopDelay);
    PlaySound();
    const Explosion explosion = co_await ShowCopy();
    auto& second = _tm.CreateTransaction<RocketPopTransaction>("Rocket");
    second.SetData(explosion, PopSource(*this));
    // This has to happen before the second transaction starts, as its Start makes a new owner for
    // each axis without one.
    if (KeepsRowClosed())
        second._axes[0].WallOwnerId = _axes[0].WallOwnerId;
    _tm.AddAndStart(second);
    // From now on the second explosion has its own wall there.
    _levelPhantomWallData.RemovePhantomWall(PhantomWall::AsSingleGrid(Id(), explosion.Center));
}

void RocketPopTransaction::PlaySound() const
{
    if (!_kind->Sound.empty())
        _audioManager.PlayOnce(_kind->Sound);
}

// The item may still be falling into its cell.
void RocketPopTransaction::PutIntoCell() const
{
    // An item 0.3 above its cell is moved down into it, while one 0.05 above stays where it is.
    if (item()->transform().Position().y >= Position().y + 0.1f)
        item()->transform().SetPosition(Position());
    item()->visualParent().UpdateLayerAndSnap(SortingLayer::L2, SnappingType::Ceiling);
}

void RocketPopTransaction::Launch(RocketAxis& axis, LevelDirection direction)
{
    PopSource popSource(*this);
    axis.IsColumn = IsVertical(direction);
    if (_kind->LineCount > 1) {
        // The three rows and the three columns each hit everything once, even items that take only one hit
        // from each action.
        if (axis.IsColumn) {
            // This makes the blast forget what the rows have hit, so that the columns can hit it
            // again.
            _blast.Begin(explosion().ItemId);
            popSource = PopSource::CountedApart(*this);
        }
        PopAround(axis, popSource);
    }

    for (const LevelDirection side : {direction, Negate(direction)})
        for (int line = 0; line < _kind->LineCount; ++line) {
            // Three lines get the offsets -1, 0 and 1, a single one gets 0. Columns are shifted
            // sideways and rows up and down.
            const int offset = line - _kind->LineCount / 2;
            const GridIndex center = explosion().Center;
            const GridIndex start = axis.IsColumn ? center.Right(offset) : center.Bottom(offset);
            auto& half = _tm.CreateTransaction<RocketHalfPopTransaction>("Rocket");
            // Done before the half starts, because the half tries to infect cells itself on its
            // way.
            _spreadingItemController.TryInfect(*this, half);
            _tm.AddAndStart(half.SetData({.Start = start,
                                          .Direction = side,
                                          .Source = popSource,
                                          .Effect = explosion().IsBlue ? "rocket_half_blue_enhanced_explosion"
                                                                       : "rocket_half_explosion"},
                                         _blast, axis));
        }
}

void RocketPopTransaction::PopAround(const RocketAxis& axis, const PopSource& popSource)
{
    const GridIndex center = explosion().Center;
    // Halves don't strike the cells they start from, so those are popped here: left, middle and
    // right for the columns, top, middle and bottom for the rows. In a corner of the board only
    // three of the five cells are left.
    for (const GridIndex& cell : {center.Left(), center.Right(), center.Top(), center.Bottom(), center})
        if (_levelData.IsInsideGridBounds(cell)) {
            // The wall comes before the pop, so that nothing can fall into a cell as it is
            // emptied.
            AddWall(cell, axis.WallOwnerId);
            _blast.Pop(cell, popSource);
        }
}

Task<> RocketPopTransaction::OpenWay(const RocketAxis* axis) const
{
    // For a Rocket without a closed row, the column opens 64 ms after its rising half has left the
    // board, and the row 32 ms after both of its halves have, unless the preferences say
    // otherwise.
    co_await Until([axis] { return axis->IsWayFree(); });
    co_await Delay(WaitBehind(*axis));
    _levelPhantomWallData.RemoveAllPhantomWalls(axis->WallOwnerId);
}

Seconds RocketPopTransaction::WaitBehind(const RocketAxis& axis) const
{
    const Seconds usual = axis.IsColumn ? _kind->ColumnWait : _kind->RowWait;
    const std::string_view key = axis.IsColumn ? _kind->ColumnWaitKey : _kind->RowWaitKey;
    // The kind's own time is the fallback for a missing preference and is passed in seconds, so 64
    // ms becomes 0.064.
    return key.empty() ? usual : Seconds(_globalPrefs.GetFloat(key, usual.count()));
}

} // namespace game
