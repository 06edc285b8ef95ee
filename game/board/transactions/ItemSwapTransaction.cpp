/*
 * Swaps the contents of two cells and decides what comes of it. Start() reserves both cells and
 * runs Exchange(), which moves the pictures and swaps the data halfway. Resolve() then looks for a
 * special item or a match; if there is neither, Exchange() runs again and brings everything back.
 * The records _swiped and _other stay with their items, while their gridIndex changes with each
 * exchange, so later steps read the current cells from them.
 */
#include "board/transactions/ItemSwapTransaction.h"

#include "app/util/MathExtensions.h"
#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/effects/EffectsManager.h"
#include "board/items/Item.h"
#include "board/items/VisualRoot.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/level/LevelInputSystem.h"
#include "board/level/MeritocracyData.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/ItemOnGroundTransaction.h"
#include "board/transactions/LevelHardLockData.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/MatchTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/scene/Transform.h"
#include "mechanics/LevelMatchData.h"
#include "mechanics/MatchController.h"
#include "mechanics/SpreadingItemController.h"
#include "ui/audio/AudioManager.h"

#include <optional>

namespace game {

POOLED_TRANSACTION(ItemSwapTransaction, 16);

ItemSwapTransaction& ItemSwapTransaction::SetData(const GridIndex& from, const GridIndex& to)
{
    // The records are copies of the cells at the time of the swipe. ExchangeData() compares them
    // with the board to notice changes.
    _swiped = _levelData[from];
    _other = _levelData[to];
    _isExchanged = false;
    _isMoveSpent = false;
    return *this;
}

Task<> ItemSwapTransaction::Start()
{
    // Copies, since ExchangeData() changes both gridIndex fields; in this method `from` and `to`
    // stay the cells before the swap.
    const GridIndex from = _swiped.gridIndex, to = _other.gridIndex;
    // Another item may have reserved the cell since the swipe.
    if (_levelHardLockData.IsLocked(to)) {
        SetIdle(to);
        SetIdle(from);
        co_return;
    }
    // Both cells are locked in the name of the swiped item. The holds live until the coroutine
    // ends, so each way out releases them.
    const CellLocks::Hold fromLock(_levelHardLockData, from, _swiped.Index);
    const CellLocks::Hold toLock(_levelHardLockData, to, _swiped.Index);
    // Declared out here so that the lock, if there is one, lasts to the end of the swap and not
    // just of the block below.
    std::optional<InputLock> inputLock;
    if (_swiped.Id == ItemId::Discoball || _other.Id == ItemId::Discoball)
        inputLock.emplace(_levelInputSystem, *this);
    _levelPhantomWallData.AddPhantomWall(PhantomWall::AsSingleGrid(Id(), from));
    _levelPhantomWallData.AddPhantomWall(PhantomWall::AsSingleGrid(Id(), to));

    _levelStatus.IncreaseUnresolvedMoveCount();
    co_await Exchange(Way::There);
    _levelStatus.DecreaseUnresolvedMoveCount();

    // If the data couldn't be exchanged, there is nothing to resolve and nothing to bring back,
    // and only the states are reset.
    if (_isExchanged && Resolve()) {
        PopOnGround(from);
        PopOnGround(to);
        co_return;
    }
    if (_isExchanged)
        co_await Exchange(Way::Back);
    SetIdle(from);
    SetIdle(to);
}

Task<> ItemSwapTransaction::Exchange(Way way)
{
    const Seconds duration = way == Way::There ? 83ms : 115ms;
    // On the way back the first exchange has already swapped these, so the same code runs the move
    // in reverse.
    const GridIndex from = _swiped.gridIndex, to = _other.gridIndex;
    Animate(_swiped, to, duration);
    // The target may hold no item; then the swiped one moves alone.
    if (_other.IsItem())
        Animate(_other, from, duration);
    if (way == Way::Back)
        _audioManager.PlayOnce("sfx_wrong_move_return");
    else if (Effect* const wind = _effectsManager.PlayAsChild("effect_swap_wind", *_swiped.item))
        wind->transform().SetRotation(GetZAxisAngleInDegrees(Vec2(to.X - from.X, from.Y - to.Y)));

    co_await Delay(duration / 2, Cancellation::None(), Phase::FixedStep);
    // The data changes while the pictures are halfway, so the rest of the board sees the new cells
    // before the animation ends.
    ExchangeData();
    co_await Delay(duration / 2, Cancellation::None(), Phase::FixedStep);

    for (const ItemData& itemData : {_swiped, _other})
        if (itemData.IsItem()) {
            // Ends the snap from Animate(). The order is then set from gridIndex, which is the new
            // cell after an exchange and the old one if it failed.
            itemData.item->visualParent().ResetSorting();
            itemData.item->visualParent().SetOrder(itemData.gridIndex);
        }
}

// The swiped item passes over the other one.
void ItemSwapTransaction::Animate(const ItemData& itemData, const GridIndex& to, Seconds duration) const
{
    const bool isSwiped = itemData == _swiped;
    Item& item = *itemData.item;
    item.visualParent().UpdateLayerAndSnap(isSwiped ? SortingLayer::GroundParticles : SortingLayer::Ground,
                                           SnappingType::Floor);
    item.transform().MoveTo(Vec3(_levelPlacementData.GetGridIndexPosition(to), 0), duration);
    item.visualRoot().PlaySwapScaleAnimation(isSwiped ? 1.1f : 0.9f, duration);
    item.OnSwipeStarted();
}

void ItemSwapTransaction::ExchangeData()
{
    const GridIndex from = _swiped.gridIndex, to = _other.gridIndex;
    // Both cells must still hold exactly the recorded items. Otherwise neither the board nor the
    // records are touched, and Start() learns of it through the flag.
    _isExchanged = _levelData[to] == _other && _levelData[from] == _swiped;
    if (!_isExchanged)
        return;
    // Set before SetItem(), so that the records handed to the board already carry the new
    // positions.
    _swiped.Pos = _levelPlacementData.GetGridIndexPosition(to);
    _other.Pos = _levelPlacementData.GetGridIndexPosition(from);
    _levelData.SetItem(to, _swiped);
    _levelData.SetItem(from, _other);
    _swiped.gridIndex = to;
    _other.gridIndex = from;
}

// Returns whether the swap stands. A special item makes it valid even without a match, and if both
// are special, the swiped one is popped.
bool ItemSwapTransaction::Resolve()
{
    if (ItemId::IsSpecialItem(_swiped.Id)) {
        PopSpecialItem(_swiped, _other);
        return true;
    }
    if (ItemId::IsSpecialItem(_other.Id)) {
        PopSpecialItem(_other, _swiped);
        return true;
    }
    // Both items may match, so both have to be checked.
    const bool hasOtherMatched = StartMatchAt(_other.gridIndex);
    return StartMatchAt(_swiped.gridIndex) || hasOtherMatched;
}

void ItemSwapTransaction::PopSpecialItem(const ItemData& special, const ItemData& other)
{
    // Each gridIndex is already that after the swap.
    _spreadingItemController.TrySpreadFrom(other.gridIndex, special.gridIndex);
    // A match of the partner has already reset the states and spent the move; without one, both
    // are left to do here.
    if (!StartMatchAt(other.gridIndex)) {
        SetIdle(other.gridIndex);
        SpendMove();
    }
    special.item->OnSwappedWith(other);
    // Marked before the pop and after StartMatchAt(), whose SetIdle() would overwrite the state.
    _levelData.GetRef(special.gridIndex).State = ItemState::Popping;
    _meritocracyData.AddMatchDepth();
    PopSource source = PopSource::OfPlayer(*this);
    // After the swap the partner stands where the special item came from, so the pop has its
    // origin there.
    source.Origin = _levelPlacementData.GetGridIndexPosition(other.gridIndex);
    _level.Pop(special.gridIndex, source);
}

bool ItemSwapTransaction::StartMatchAt(const GridIndex& cell)
{
    if (!_levelData[cell].Has(ItemFeatures::Matchable))
        return false;
    // The exchange has just changed the cells, so the match data is brought up to date before the
    // search.
    _levelMatchData.Sync();
    const MatchInfo* const match = _matchController.FindSingleMatchAt(cell);
    if (match == nullptr)
        return false;

    // Spreading goes from the other cell of the swap to the matched one, whichever of the two that
    // is.
    _spreadingItemController.TrySpreadFrom(cell == _swiped.gridIndex ? _other.gridIndex : _swiped.gridIndex,
                                           cell);
    SpendMove();
    // The states are reset before the match starts, so that they can't undo what its pops set.
    SetIdle(_swiped.gridIndex);
    SetIdle(_other.gridIndex);
    _meritocracyData.GiveMatchDepthPoint(match->MatchType);
    _lastPlayedLevelData.OnSwipedMatch(*match);
    _tm.AddAndStart(CreateMatchTransaction(_tm, *match, MatchCause::Swipe));
    return true;
}

// Resolve() can get here twice, as when both items match, but the flag lets one swap cost one
// move.
void ItemSwapTransaction::SpendMove()
{
    if (std::exchange(_isMoveSpent, true))
        return;
    // After the swap each record names the cell from which the other item came.
    Log::I(fmt::format("[ItemSwapTransaction]: from{}|{} -> to{}|{}", _swiped.Id, _other.gridIndex.ToString(),
                       _other.Id, _swiped.gridIndex.ToString()));
    _level.OnMoveSuccessful();
}

void ItemSwapTransaction::SetIdle(const GridIndex& cell)
{
    // Empty cells and popped items keep their state.
    if (_levelData[cell].IsItem() && !_levelData[cell].IsPopped())
        _levelData.GetRef(cell).State = ItemState::Idle;
}

void ItemSwapTransaction::PopOnGround(const GridIndex& cell)
{
    // Queues the cell and not the item: ItemOnGroundTransaction judges whatever stands there when
    // it starts, after the matches begun by Resolve().
    if (_levelPlacementData.IsOnGround(cell))
        _tm.AddPostGameLoopTransaction(_tm.CreateTransaction<ItemOnGroundTransaction>().SetData(cell));
}

} // namespace game
