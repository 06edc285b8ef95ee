/*
 * Replaces coloured pieces by the given items, at intervals. Start fetches the candidate cells
 * once, and each Give draws from them through TakeCell, which removes what it draws. SetData has
 * to come before Start, and Start holds the input lock until the last Give is done.
 */
#include "level_scene/start/GiveSpecialItemsTransaction.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelStatusData.h"
#include "board/level/Level.h"
#include "board/level/LevelInputSystem.h"
#include "board/sorting/VisualParent.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Transform.h"
#include "level_scene/start/SpawnGridFinderForSpecialItem.h"
#include "mechanics/ItemPool.h"

#include <algorithm>

namespace game {

namespace {

constexpr float aboveScreen = 15;

} // namespace

GiveSpecialItemsTransaction& GiveSpecialItemsTransaction::SetData(const std::vector<int>& items,
                                                                  BoosterTrigger trigger)
{
    _items = items;
    _trigger = trigger;
    return *this;
}

Task<> GiveSpecialItemsTransaction::Start()
{
    const InputLock lock(_levelInputSystem, *this);
    _cells = _gridFinder.SelectedGridIndices();
    // Puts the finder's first cell at the end, where TakeCell can remove it with pop_back.
    std::ranges::reverse(_cells);

    // Bought items come more slowly, so that the player also sees his new moves fly.
    const bool isBought = _trigger == BoosterTrigger::Ego;
    const Seconds pause = isBought ? 500ms : 325ms;
    // Bought items come after 500, 1000 and 1500 ms, others after 0, 325 and 650 ms. A fall lasts
    // 300 ms, less than the pause between two items.
    Seconds delay = isBought ? pause : 0s;
    std::vector<Task<>> gifts;
    for (const int item : _items) {
        gifts.push_back(Give(item, delay));
        delay += pause;
    }
    for (const Task<>& gift : gifts)
        co_await gift;
}

Task<> GiveSpecialItemsTransaction::Give(int itemId, Seconds delay)
{
    if (delay > 0s)
        co_await Delay(delay);
    const GridIndex cell = TakeCell();
    // An item for which no cell is left is dropped, and no signal is fired for it.
    if (cell.IsNull())
        co_return;
    // The old piece stays on the board during the fall and is replaced only after the landing.
    if (_trigger == BoosterTrigger::WinStreak)
        co_await FallTo(cell, itemId);
    _level.ReplaceItem(_levelData[cell], itemId,
                       _trigger == BoosterTrigger::Ego ? SpawnSource::EndGameOffer
                                                       : SpawnSource::PreLevelBooster);
    // The others are reported when they are taken from the inventory.
    if (_trigger != BoosterTrigger::PreLevel)
        _bus.Fire(AnalyticsBoosterUseSignal{
            .BoosterId = itemId, .MovesLeft = _levelStatus.MoveCount(), .Trigger = _trigger});
}

GridIndex GiveSpecialItemsTransaction::TakeCell()
{
    while (!_cells.empty()) {
        const GridIndex cell = _cells.back();
        _cells.pop_back();
        // A cell that fails is discarded for good. The test is made this late because the board
        // may have changed since the cells were selected.
        if (ItemId::IsMatchItem(_levelData[cell].Id) && !_levelData.HasMatchBlocker(cell))
            return cell;
    }
    return GridIndex::Null;
}

Task<> GiveSpecialItemsTransaction::FallTo(GridIndex cell, int itemId)
{
    const Vec2 target = _levelPlacementData.GetGridIndexPosition(cell);
    const TemporaryItem falling = _itemPool.SpawnTemporaryItem(itemId);
    falling.SetPosition({target.x, aboveScreen, 0});
    falling->visualParent().UpdateLayer(SortingLayer::Roof);
    co_await falling->transform().MoveYTo(target.y, 0.3s, Ease::InSine);
}

} // namespace game
