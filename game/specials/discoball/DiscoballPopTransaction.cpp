/*
 * Strikes the items of one colour one by one and then pops those that are still there together.
 * Start settles the colour, StrikeAll begins a Strike for each item that FindNext picks, and
 * PopAll turns the struck items back into cells through FindCell, as they may have moved or gone
 * meanwhile. The colour and the claimed items are entered in data shared with other code, and
 * Start withdraws them after PopAll. The first of two explosions ends by starting a second
 * transaction of this class.
 */
#include "specials/discoball/DiscoballPopTransaction.h"

#include "app/util/CollectionExtensions.h"
#include "board/data/AutoMatchDisableData.h"
#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/effects/EffectsManager.h"
#include "board/items/MatchItem.h"
#include "board/level/GameplayBackgroundDarkener.h"
#include "board/level/Level.h"
#include "board/level/LevelInputSystem.h"
#include "board/sorting/VisualParent.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "engine/Time.h"
#include "mechanics/ItemPool.h"
#include "specials/BoardItemInfo.h"
#include "specials/discoball/Discoball.h"
#include "specials/discoball/ZapLine.h"
#include "specials/discoball/ZappedColorData.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>
#include <optional>

namespace game {

POOLED_TRANSACTION(DiscoballPopTransaction, 4);

namespace {

// Shorter than strikeTime, so strikes overlap: at most about 120 / 20 = 6 are on their way at
// once.
constexpr Seconds strikeInterval = 20ms;
constexpr Seconds strikeTime = 120ms;
constexpr Seconds afterglowTime = 180ms;
// The strikes end when no new item of the colour has turned up for this long.
constexpr Seconds quietTime = 250ms;
// How long items may take to land before they are struck in the air after all.
constexpr Seconds landingTime = 200ms;

} // namespace

Task<> DiscoballPopTransaction::Start()
{
    const InputLock inputLock(_levelInputSystem, *this);
    // The cell loses its data at once, while the ball itself stays for its clip and is despawned
    // after the strikes.
    _level.RemoveItemData(_itemData.gridIndex);
    AddWall(explosion().Center);

    ItemColor color = ItemColor::None;
    {
        // Stands in for the ball when the transaction was started without an item. It lives until
        // the end of this block, so that it is gone before the explosion effect plays.
        std::optional<TemporaryItem> copy;
        if (item() == nullptr) {
            copy.emplace(_itemPool.SpawnTemporaryItem(ItemId::Discoball));
            copy->SetPosition(Position());
        }
        Discoball& ball = static_cast<Discoball&>(copy ? **copy : *item());
        color = ball.SwappedColor();
        // Reserved before the clip, so that other discoballs keep off the colour while it plays.
        // With None this reserves nothing, and the colour is chosen after the clip from the board
        // as it is then.
        Take(color, ball);
        co_await Prepare(ball);
        if (color == ItemColor::None) {
            color = _boardItemInfo.GetMostFrequentColor(
                [this](ItemColor other) { return _zappedColorData.IsZapped(other); });
            Take(color, ball);
        }
        if (color != ItemColor::None)
            co_await StrikeAll(color);
        if (!copy)
            _level.Despawn(*item());
    }
    _effectsManager.PlayAt(explosion().IsBlue ? "discoball_enhanced_explosion_effect"
                                              : "discoball_explosion_effect",
                           Position());
    // The first of two leaves the board dark for the second, whose Prepare doesn't darken it
    // because it is blue.
    if (!IsFirstOfTwo())
        _darkener.RemoveDarkening(150ms);

    // No colour was found, so nothing was struck. The ball still goes off, but without shake,
    // sound or worth.
    if (color == ItemColor::None) {
        GoOff({}, {});
    } else {
        _audioManager.PlayOnce("sfx_discoball_explosion");
        GoOff(CameraShake::DiscoballPop, {Worth(ItemId::Discoball, 1)});
    }
    co_await PopAll(color);
    // Given back after PopAll, so that the colour stays reserved while its items are popping.
    _zappedColorData.Colors = Without(_zappedColorData.Colors, color);
    for (const int id : _claimed)
        _autoMatchDisableData.PoolInstanceIds.erase(id);
    if (IsFirstOfTwo()) {
        // The board fills again before the second explosion, but for the discoball's own cell.
        _levelPhantomWallData.RemoveAllPhantomWalls(Id());
        AddWall(explosion().Center);
        co_await Delay(50ms);
        // Both explosions together count for one discoball, so the second isn't Turn::Second, which counts
        // for two.
        const Explosion second{.ItemId = ItemId::Discoball, .Center = explosion().Center, .IsBlue = true};
        _tm.AddAndStart(
            _tm.CreateTransaction<DiscoballPopTransaction>("Discoball").SetData(second, PopSource(*this)));
    }
}

void DiscoballPopTransaction::Reset()
{
    // Transactions are pooled and run again. A handle left here could make the next run pass over
    // that item in FindNext and still pop it in PopAll.
    _targets.clear();
    _claimed.clear();
}

// Plays the discoball's clip. Where something else than the player has set it off, waits a moment so that the
// player notices.
Task<> DiscoballPopTransaction::Prepare(Discoball& ball)
{
    if (!explosion().IsBlue)
        _darkener.DarkenGameplay(Color::FromHex(0x230848, 0.5f), 150ms, SortingLayer::L1Particles);
    ball.visualParent().UpdateLayerAndSnap(SortingLayer::L3, SnappingType::Ceiling);
    if (explosion().IsBlue)
        co_await ball.ExplodeAgain();
    else
        co_await ball.Explode();

    if (!_popSource.IsPlayed && !explosion().IsBlue)
        co_await Delay(500ms);
}

// Other discoballs leave the colour to this one until it has gone off.
void DiscoballPopTransaction::Take(ItemColor color, Discoball& ball)
{
    // Colors holds several colours as bits, so this one joins those of other discoballs and None
    // changes nothing.
    _zappedColorData.Colors = _zappedColorData.Colors | color;
    ball.ShowColor(color);
}

// Also strikes items that come to the board meanwhile.
Task<> DiscoballPopTransaction::StrikeAll(ItemColor color)
{
    _audioManager.PlayLoop("sfx_discoball_zap", this);
    std::vector<Task<>> strikes;
    // True for an empty list, too: without any target the loop ends after the quiet time alone.
    const auto areOver = [&] { return std::ranges::all_of(strikes, &Task<>::IsFinished); };
    for (Seconds quiet{0}; quiet < quietTime || !areOver();) {
        const ItemData* const next = FindNext(color);
        // An item that has yet to land counts as none at first, and the quiet time runs on. As 200
        // ms is less than 250 ms, it is normally struck in the air before the loop would give up.
        if (next == nullptr || (quiet < landingTime && HasToLand(*next))) {
            quiet += Time::Delta();
            co_await NextFrame();
            continue;
        }
        quiet = Seconds(0);
        strikes.push_back(Strike(*next->item));
        co_await Delay(strikeInterval);
        co_await NextFrame();
    }
    _audioManager.StopLoop("sfx_discoball_zap", this);
}

// Items are struck while they fall, but not before they have come to the board.
bool DiscoballPopTransaction::HasToLand(const ItemData& itemData) const
{
    return itemData.State == ItemState::Dropping &&
           _levelPlacementData.HasWallAt(_levelPlacementData.GetGridIndexAtPosition(itemData.Pos));
}

// Has a side effect: it claims the id of every fitting item it comes across, not just that of the
// one it returns. StrikeAll calls it again for each strike, so newcomers are claimed as well.
const ItemData* DiscoballPopTransaction::FindNext(ItemColor color)
{
    std::vector<const ItemData*> next;
    for (const GridIndex& cell : _levelData.Cells()) {
        const ItemData& itemData =
            _levelData[_levelData.GetFirstAvailableGridIndexToPop(cell, &ItemData::IsBreakableBySpecialItem)];
        if (!ItemId::IsMatchItem(itemData.Id) || itemData.Color != color)
            continue;
        const int id = itemData.item->PoolInstanceId();
        // insert reports true only for an id that wasn't in the set. An id that was already there
        // isn't noted, so Start doesn't erase it at the end.
        if (_autoMatchDisableData.PoolInstanceIds.insert(id).second)
            _claimed.push_back(id);
        // An item that falls through a gap is struck afterwards.
        if (std::ranges::count(_targets, ItemHandle(*itemData.item)) > 0 ||
            _levelPlacementData.HasWallAt(itemData.gridIndex))
            continue;
        // Keeps the candidates with the lowest state. With states 2, 1, 1 the first is dropped
        // when the second turns up, and the choice is made at random between the last two.
        if (!next.empty() && itemData.State < next.front()->State)
            next.clear();
        if (next.empty() || itemData.State == next.front()->State)
            next.push_back(&itemData);
    }
    return PickRandom(next);
}

Task<> DiscoballPopTransaction::Strike(Item& item)
{
    // Entered before the first wait, so that the next FindNext passes over this item. The handle
    // is a copy, since a reference into _targets would dangle when the vector grows during the
    // delay.
    const ItemHandle target = _targets.emplace_back(item);
    AddWall(_levelPlacementData.GetGridIndexAtPosition(Vec2(item.transform().Position())));
    auto* const line = _effectsManager.PlayAt<ZapLine>(
        HasBlueLightning() ? "discoball_enhanced_zap_line_effect" : "discoball_zap_line_effect", Position());
    if (line != nullptr)
        line->Connect(item);
    co_await Delay(strikeTime);
    // Looked up anew, because the item may have fallen on or been popped during the 120 ms.
    if (const GridIndex cell = FindCell(target); !cell.IsNull())
        OnReached(cell);
    // Something else has popped the item.
    else if (line != nullptr)
        line->Release();
    // A strike thus lasts 120 + 180 = 300 ms, and StrikeAll waits for that even when its quiet
    // time is over.
    co_await Delay(afterglowTime);
}

void DiscoballPopTransaction::OnReached(const GridIndex& cell)
{
    Item& item = *_levelData[cell].item;
    if (explosion().IsBlue)
        _effectsManager.PlayAsChild("discoball_enhanced_selected_item_zap_effect", item);
    // Struck items lie above the darkened board.
    item.visualParent().UpdateLayerAndSnap(SortingLayer::L2, SnappingType::Floor);
    if (auto* const matchItem = dynamic_cast<MatchItem*>(&item))
        matchItem->StartZapAnimation();
}

Task<> DiscoballPopTransaction::PopAll(ItemColor color)
{
    // All cells are found before the first pop, because pops change the board on which FindCell
    // looks.
    std::vector<GridIndex> cells;
    for (const ItemHandle& target : _targets)
        if (const GridIndex cell = FindCell(target); !cell.IsNull())
            cells.push_back(cell);
    const PopSource source = PopSource::OfColor(color, *this);
    // The neighbours are hit with a source that carries the colour and with the match item test.
    // The struck items themselves get a plain source below.
    _level.PopNearbyGrids(cells, source, &ItemData::IsBreakableByMatchItem);
    const GridIndex center = explosion().Center;
    // The ball's own cell isn't among the targets, so its neighbours are popped separately, even
    // when nothing was struck.
    _level.PopNearbyGrids({&center, 1}, source, &ItemData::IsBreakableByMatchItem);
    for (const GridIndex& cell : cells)
        _blast.Pop(cell, PopSource(*this));
    // Makes this function a coroutine, as nothing in it is awaited.
    co_return;
}

GridIndex DiscoballPopTransaction::FindCell(const ItemHandle& item) const
{
    if (!item)
        return GridIndex::Null;
    // Goes by where the item is now, since it may be falling. A pop there may hit something that
    // covers the item, and then the comparison below yields Null.
    const GridIndex cell = _levelData.GetFirstAvailableGridIndexToPop(
        _levelPlacementData.GetGridIndexAtPosition(Vec2(item->transform().Position())),
        &ItemData::IsBreakableBySpecialItem);
    return !cell.IsNull() && _levelData[cell].item == item.Get() ? cell : GridIndex::Null;
}

} // namespace game
