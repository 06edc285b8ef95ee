/*
 * Runs a full blender from its last hit to the end of its mixing. Start waits for a calm board,
 * chooses two colours, collects the pieces of one and holds them still, pops the blender and sends
 * a zap to each piece, which replaces it. Since the board goes on between the waits, targets are
 * kept as handles and looked up again by their position. Two shared records keep others away
 * meanwhile: the zapped colours and the ids of pieces that must not match. Start withdraws its
 * entries from both at the end.
 */
#include "obstacles/blender/BlenderColorSwapTransaction.h"

#include "app/util/CollectionExtensions.h"
#include "app/util/MathExtensions.h"
#include "board/data/AutoMatchDisableData.h"
#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/effects/EffectsManager.h"
#include "board/effects/TintedEffect.h"
#include "board/items/MatchItem.h"
#include "board/level/Level.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionPool.h"
#include "engine/Frame.h"
#include "engine/Time.h"
#include "engine/scene/Transform.h"
#include "mechanics/LevelMoveData.h"
#include "obstacles/blender/Blender.h"
#include "specials/BoardItemInfo.h"
#include "specials/discoball/ZappedColorData.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace game {

POOLED_TRANSACTION(BlenderColorSwapTransaction, 4);

namespace {

// Most of the board has to lie still before the blender chooses.
constexpr float restingShare = 0.7f;
// Then the blender chooses even on a moving board, after at most 20 checks.
constexpr Seconds longestWait = 2s;
constexpr Seconds checkInterval = 100ms;
// Pieces that still fall after this time are stopped.
constexpr Seconds lookInterval = 500ms;

// In seconds, for each place in the shuffled list: the eleventh zap starts about 0.1 s after the
// first.
constexpr float delayBetweenZaps = 0.01f;
// In cells a second.
constexpr float zapSpeed = 25;

Color ToZapColor(ItemColor color)
{
    switch (color) {
    case ItemColor::Red:
        return Color::FromHex(0xEA1912);
    case ItemColor::Yellow:
        return Color::FromHex(0xFEAA00);
    case ItemColor::White:
        return Color::FromHex(0xE8E6EE);
    case ItemColor::Blue:
        return Color::FromHex(0x0992FC);
    default:
        return Color::FromHex(0x00FF00);
    }
}

} // namespace

BlenderColorSwapTransaction& BlenderColorSwapTransaction::SetData(Blender& blender)
{
    _blender = &blender;
    return *this;
}

void BlenderColorSwapTransaction::Reset()
{
    // The object is pooled, so targets and ids of the last run must not reach the next one.
    _targets.clear();
    _keptFromMatching.clear();
}

Task<> BlenderColorSwapTransaction::Start()
{
    // Stored now because the burst and the zaps start from here when the blender is already
    // popping.
    _position = _blender->GetHitPosition();
    co_await _blender->SwitchOn();
    co_await WaitForRest();
    _to = ChooseColor(ItemColor::None);
    _from = ChooseColor(_to);
    // There is no second colour to change. Nothing has been marked yet, so there is nothing to
    // withdraw.
    if (_from == ItemColor::None) {
        PopBlender();
        co_return;
    }

    // Marked before the next wait, so that another blender that chooses meanwhile passes over this
    // colour.
    _zappedColorData.Colors = _zappedColorData.Colors | _from;
    // Keeps the pieces from matching while the clip plays. HoldTargets searches again for those
    // that arrive later.
    FindTargets();
    co_await _blender->TurnInto(_to);
    co_await HoldTargets();
    PopBlender();

    Shuffle(_targets);
    std::vector<Task<>> zaps;
    for (const ItemHandle& target : _targets)
        zaps.push_back(
            Zap(target, TruncatedMilliseconds(delayBetweenZaps * static_cast<float>(zaps.size()))));
    for (const Task<>& zap : zaps)
        co_await zap;

    co_await Delay(100ms);
    // Holds the ids of old and new pieces alike, so the new ones can match only from here on.
    for (const int id : _keptFromMatching)
        _autoMatchDisableData.PoolInstanceIds.erase(id);
    _zappedColorData.Colors = Without(_zappedColorData.Colors, _from);
}

Task<> BlenderColorSwapTransaction::WaitForRest() const
{
    // The share is checked before the first delay, so a calm board costs no time.
    for (Seconds waited{0}; waited < longestWait && _boardItemInfo.GetIdleItemRatio() < restingShare;
         waited += checkInterval)
        co_await Delay(checkInterval);
}

ItemColor BlenderColorSwapTransaction::ChooseColor(ItemColor excluded) const
{
    // Passes over colours that are being zapped already, for the source as well as for the result.
    return _boardItemInfo.GetMostFrequentColor(
        [&](ItemColor color) { return color == excluded || _zappedColorData.IsZapped(color); });
}

void BlenderColorSwapTransaction::PopBlender()
{
    if (auto* const burst = _effectsManager.PlayAt<TintedEffect>("blender_pop_effect", _position))
        burst->SetTint(ToZapColor(_to));
    _audioManager.PlayOnce("sfx_blender_pop");
    _audioManager.PlayOnceVoiceOver("sfx_blender_pop_voice_over", 0s, 0.1f);
    // Has to come before the pop: with health 0 the blender can neither be hit nor popped until
    // this is set.
    _blender->AllowPop();
    _level.Pop(_blender->MainGridIndex(), PopSource(*this));
}

// Adds new pieces of the colour, and removes those that have gone.
void BlenderColorSwapTransaction::FindTargets()
{
    std::erase_if(_targets, [](const ItemHandle& target) { return !target; });
    for (const GridIndex& cell : _levelData.Cells()) {
        // Looks at what a pop would reach first, so a piece under a cover is not taken.
        const ItemData& itemData = _levelData[_levelData.GetFirstAvailableGridIndexToPop(cell)];
        if (!ItemId::IsMatchItem(itemData.Id) || itemData.Color != _from)
            continue;
        const ItemHandle target(*itemData.item);
        // The search is repeated, and a piece listed twice would get two zaps.
        if (std::ranges::count(_targets, target) > 0)
            continue;
        _targets.push_back(target);
        KeepFromMatching(*itemData.item);
    }
}

Task<> BlenderColorSwapTransaction::HoldTargets()
{
    // The looks come at 0 s, 0.5 s, 1 s and so on. The first one only waits, and from the second
    // on walls stop what still falls. Without targets it ends at once.
    for (bool isFirstLook = true;; isFirstLook = false) {
        FindTargets();
        if (std::ranges::all_of(_targets, [this](const ItemHandle& target) { return IsAtRest(target); }))
            co_return;
        if (!isFirstLook)
            for (const ItemHandle& target : _targets)
                StopFall(target);
        co_await Delay(lookInterval);
    }
}

// A wall stops a piece in the middle of its cell or, where another piece has taken the next cell meanwhile,
// half-way to that.
bool BlenderColorSwapTransaction::IsAtRest(const ItemHandle& target) const
{
    const ItemState state = StateOf(target);
    // A piece stopped between two cells keeps the state GoingToDrop. Without the second condition
    // HoldTargets would wait for it without end.
    return state == ItemState::Idle || (state == ItemState::GoingToDrop &&
                                        _levelPhantomWallData.IsInAnyPhantomWall(FindCellAhead(target)));
}

void BlenderColorSwapTransaction::StopFall(const ItemHandle& target)
{
    const ItemState state = StateOf(target);
    if (state != ItemState::GoingToDrop && state != ItemState::Dropping)
        return;
    // One wall is enough, whoever owns it.
    if (const GridIndex next = FindCellAhead(target); !_levelPhantomWallData.IsInAnyPhantomWall(next))
        AddWall(next);
}

ItemState BlenderColorSwapTransaction::StateOf(const ItemHandle& target) const
{
    // The handle must be valid. HoldTargets makes sure by calling FindTargets just before, with no
    // wait in between.
    return _levelData[_levelPlacementData.GetGridIndexAtPosition(Vec2(target->transform().Position()))].State;
}

GridIndex BlenderColorSwapTransaction::FindCellAhead(const ItemHandle& target) const
{
    const Vec2 position(target->transform().Position());
    const GridIndex cell = _levelPlacementData.GetGridIndexAtPosition(position);
    // Falling lowers y, so a piece at or above the middle is still on its way into this cell.
    if (position.y >= _levelPlacementData.GetGridIndexPosition(cell).y)
        return cell;
    // The planned path matters only if it leads into another column. From {3, 0}, a path to {4, 1}
    // gives {4, 1}, while none or one within column 3 gives {3, 1}.
    const GridIndex& planned = _levelMoveData.MoveData[cell].Path.First;
    const GridIndex next = planned.IsNull() || planned.X == cell.X ? cell.Bottom() : planned;
    // Below the lowest row there is no cell, so the piece's own cell is used.
    return _levelData.IsInsideGridBounds(next) ? next : cell;
}

GridIndex BlenderColorSwapTransaction::FindCell(const ItemHandle& target) const
{
    if (!target)
        return GridIndex::Null;
    const GridIndex cell = _levelPlacementData.GetGridIndexAtPosition(Vec2(target->transform().Position()));
    const ItemData& itemData = _levelData[cell];
    // The position alone is not enough: the cell must still list this piece, unpopped and with no
    // match blocker.
    return itemData.item == target.Get() && !itemData.IsPopped() && !_levelData.HasMatchBlocker(cell)
               ? cell
               : GridIndex::Null;
}

// Takes the handle by value, so the coroutine has its own copy across its waits.
Task<> BlenderColorSwapTransaction::Zap(ItemHandle target, Seconds delay)
{
    const GridIndex held = FindCell(target);
    if (held.IsNull())
        co_return;
    // The wall and the lost Swipeable flag come before the delay, so that pieces zapped late are
    // held from the start, too.
    AddWall(held);
    ItemData& itemData = _levelData.GetRef(held);
    itemData.Features = Without(itemData.Features, ItemFeatures::Swipeable);
    if (delay > 0s)
        co_await Delay(delay);

    const Vec3 end = Vec3(_levelPlacementData.GetGridIndexPosition(held), 0);
    // A piece five cells away is reached after 5 / 25 = 0.2 s.
    const Seconds duration(glm::distance(end, _position) / zapSpeed);
    auto* const zap = _effectsManager.PlayAt<TintedEffect>("blender_zap_effect", _position);
    // Without an effect the flight time and the replacement stay the same.
    if (zap != nullptr) {
        zap->SetTint(ToZapColor(_to));
        zap->transform().MoveTo(end, duration, Ease::Linear);
    }
    // The splash vanishes with a piece that something else pops.
    GridIndex cell = FindCell(target);
    for (Seconds flown{0}; flown < duration && !cell.IsNull(); flown += Time::Delta()) {
        co_await NextFrame();
        cell = FindCell(target);
    }
    if (cell.IsNull()) {
        if (zap != nullptr)
            zap->Release();
        co_return;
    }
    if (zap != nullptr)
        zap->Stop();
    Replace(cell);
}

void BlenderColorSwapTransaction::Replace(const GridIndex& cell)
{
    const ItemData itemData =
        _level.SwapItemAtGridIndex(cell, ItemId::GetItemId(_to), PopSource(*this), SpawnSource::Blender);
    // The new piece has an id of its own, which needs the same protection as the old one.
    KeepFromMatching(*itemData.item);
    if (auto* const matchItem = dynamic_cast<MatchItem*>(itemData.item))
        matchItem->StartCreationAnimation();
    _effectsManager.PlayAt("blender_match_item_swap_effect", Vec3(itemData.Pos, 0));
}

void BlenderColorSwapTransaction::AddWall(const GridIndex& cell)
{
    _levelPhantomWallData.AddPhantomWall(PhantomWall::AsSingleGrid(Id(), cell));
}

void BlenderColorSwapTransaction::KeepFromMatching(const Item& item)
{
    // Notes only ids that were not in the set before, so that Start does not remove the entries of
    // others.
    if (_autoMatchDisableData.PoolInstanceIds.insert(item.PoolInstanceId()).second)
        _keptFromMatching.push_back(item.PoolInstanceId());
}

} // namespace game
