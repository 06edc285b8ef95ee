/*
 * Hits items, pops those that are used up and takes them off the board. Pop does this for one
 * cell: it applies the hit and, if the item can go, starts a transaction that collects or pops it.
 * The other popping functions only choose cells, by covers, neighbours or layers, and hand them to
 * Pop. The removing and replacing functions clear the cells and give the item back to the pool.
 * Transactions can change the board in the middle of a call, so item data is copied before they
 * start and cells are read again afterwards.
 */
#include "board/data/ItemId.h"
#include "board/items/IBoardHiderItem.h"
#include "board/items/IMultiGrid.h"
#include "board/items/Item.h"
#include "board/level/IGoalPanel.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "board/transactions/LevelSameTransactionCheckData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Transform.h"
#include "mechanics/ItemPool.h"
#include "mechanics/ItemSpawnerSystem.h"

#include <algorithm>

namespace game {

namespace {

bool HidesBoard(const ItemData& itemData)
{
    // The cast of a null item gives null, so an empty cell hides nothing.
    return dynamic_cast<const IBoardHiderItem*>(itemData.item) != nullptr;
}

} // namespace

void Level::Pop(const GridIndex& cell, const PopSource& popSource)
{
    // PopFirstAvailable passes on its result even if it found no cell, so the bounds are checked
    // before the cell is read.
    if (!_levelData.IsInsideGridBounds(cell) || !_levelData[cell].IsItem() ||
        _levelData[cell].State == ItemState::Swapping)
        return;
    // A copy: the transactions that start below may empty the cell at once.
    const ItemData before = _levelData[cell];
    Item& item = *before.item;
    // Kept for the signal at the end, when the item may already have left its place.
    const Vec3 position = item.transform().Position();
    if (_levelSameTransactionCheckData.IsHitBefore(item, popSource) || !item.CanBeHit(cell, popSource))
        return;

    const Vec3 collectPosition = _goalPanel.GetCollectPosition(before.GoalId);
    // Made before OnHit, from the data the item had until then, but started only once the hit is
    // recorded. Null means that the hit alone collects nothing.
    Transaction* const hitCollect = item.CreateHitCollectTransaction(before, popSource, collectPosition);
    item.OnHit(cell, popSource);
    _levelSameTransactionCheckData.OnHit(item, popSource);
    if (hitCollect != nullptr)
        _tm.AddAndStart(*hitCollect);
    // An item that survives the hit stops here, with its State unchanged.
    if (!item.CanBePopped())
        return;

    // Looked up again, because the transaction started above may have changed the cell since the
    // first copy.
    ItemData& itemData = _levelData.GetRef(cell);
    // A State that already counts as popped isn't set back to Popping.
    if (!itemData.IsPopped())
        itemData.State = ItemState::Popping;
    const ItemData popped = itemData;
    // Read before the pop, which may give the item back to the pool. OnPopped gets the number that
    // the item had here.
    const int poppedInstanceId = item.PoolInstanceId();
    // If the hit has already started a collecting transaction, the pop must not collect the item a
    // second time.
    const bool shouldCollect = hitCollect == nullptr && ShouldCollect(popped);
    BroadcastPopToLayers(popped, popSource);
    Transaction* pop =
        shouldCollect ? item.CreatePopCollectTransaction(popped, popSource, collectPosition) : nullptr;
    // Reached when there is nothing to collect, and also when the item offers no collecting
    // transaction of its own.
    if (pop == nullptr)
        pop = item.CreatePopTransaction(popped, popSource);
    // Before the pop, which may win the level: its rewards depend on what has popped.
    _lastPlayedLevelData.ItemPopped(popped.Id);
    if (pop != nullptr)
        _tm.AddAndStart(*pop);
    item.OnPopped(poppedInstanceId);

    if (ItemId::IsSpecialItemOrCombo(popped.Id))
        _bus.Fire(SpecialItemPoppedSignal{.gridIndex = cell});
    else
        _bus.Fire(GameplayLiveopsEventSignal{.Progress = GameplayLiveopsProgress::ItemPopped,
                                             .ItemId = popped.Id,
                                             .Count = 0,
                                             .Position = position});
}

void Level::BroadcastPopToLayers(const ItemData& itemData, const PopSource& popSource)
{
    for (int layer = _levelData.TopLayer(); layer >= _levelData.BottomLayer(); --layer) {
        // Read anew for each layer, so that an item popped by the reaction of a higher one is
        // passed over.
        const ItemData& other = _levelData[itemData.gridIndex.OnLayer(layer)];
        if (layer != itemData.gridIndex.Layer && other.IsItem() && !other.IsPopped())
            other.item->OnBroadcastPop(itemData, popSource);
    }
}

void Level::PopFirstAvailable(const GridIndex& cell, const PopSource& popSource)
{
    Pop(_levelData.GetFirstAvailableGridIndexToPop(cell, &ItemData::IsBreakable), popSource);
}

void Level::PopAllMatchBlockers(const GridIndex& cell, const PopSource& popSource)
{
    for (;;) {
        const GridIndex blocker = _levelData.GetMatchBlocker(cell);
        if (blocker.IsNull())
            return;
        const Item& item = *_levelData[blocker].item;
        const int health = item.CurrentHealth();
        PopFirstAvailable(cell, popSource);
        // Stops when a pass has neither removed the blocker nor lowered its health. Without this,
        // a blocker that the source can't harm would keep the loop running for ever. The health is
        // read only while the same blocker is still in place.
        if (_levelData.GetMatchBlocker(cell) == blocker && item.CurrentHealth() == health)
            return;
    }
}

void Level::PopBySpecialItem(const GridIndex& cell, const PopSource& popSource,
                             const std::function<void(const ItemData&)>& onItemPopped,
                             const PopPredicate& filter)
{
    // Under a special item there may be something else, which is hit too.
    for (int i = 0; i < 2; ++i) {
        const GridIndex first =
            _levelData.GetFirstAvailableGridIndexToPop(cell, &ItemData::IsBreakableBySpecialItem);
        // An item that the filter rejects ends the search; nothing beneath it is tried.
        if (first.IsNull() || (filter && !filter(_levelData[first])))
            return;
        // Copied because Pop may empty the cell, while the callback and the check below need the
        // item as it was. The callback is also told of an item that survived.
        const ItemData itemData = _levelData[first];
        Pop(first, popSource);
        if (onItemPopped)
            onItemPopped(itemData);
        if (!ItemId::IsSpecialItemOrCombo(itemData.Id))
            return;
    }
}

void Level::PopNearbyGrids(std::span<const GridIndex> cells, const PopSource& popSource,
                           const PopPredicate& filter)
{
    // A large item may touch several of the cells but is hit once in a call, unless it has
    // BreakableNonDistinct; then each contact counts.
    std::vector<int> hitItems;
    for (const GridIndex& center : cells)
        for (const GridIndex& cell : center.Neighbors()) {
            if (std::ranges::count(cells, cell) > 0 || !_levelData.IsInsideGridBounds(cell))
                continue;
            // Comes before the filter and the check for repeats, so an item between two of the
            // cells is told twice.
            if (const ItemData& itemData = _levelData[cell]; itemData.IsItem())
                itemData.item->OnNearbyMatch();
            const GridIndex first = _levelData.GetFirstAvailableGridIndexToPop(cell, filter);
            if (first.IsNull())
                continue;
            // Taken before Pop, after which the cell may be empty or hold another item.
            const int index = _levelData[first].Index;
            if (std::ranges::count(hitItems, index) > 0 &&
                !_levelData[first].Has(ItemFeatures::BreakableNonDistinct))
                continue;
            Pop(first, popSource);
            hitItems.push_back(index);
        }
}

bool Level::HasNearbyHiddenGrid(const GridIndex& cell, const PopPredicate& filter) const
{
    // Chooses cells just as PopNearbyHiddenGrids does, so keep the two alike: the answer tells
    // whether that call would find a target.
    return std::ranges::any_of(cell.Neighbors(), [&](const GridIndex& neighbor) {
        const GridIndex first = _levelData.GetFirstAvailableGridIndexToPop(neighbor, filter);
        return !first.IsNull() && HidesBoard(_levelData[first]);
    });
}

void Level::PopNearbyHiddenGrids(const GridIndex& cell, const PopSource& popSource,
                                 const PopPredicate& filter)
{
    for (const GridIndex& neighbor : cell.Neighbors())
        if (const GridIndex first = _levelData.GetFirstAvailableGridIndexToPop(neighbor, filter);
            !first.IsNull() && HidesBoard(_levelData[first]))
            Pop(first, popSource);
}

bool Level::ShouldCollect(const ItemData& itemData) const
{
    // Asks for the state of the panel, not the count: while the last counted items are still
    // flying, further ones are collected too. Goals hidden from the user count as visually
    // completed, so their items just pop.
    return _levelGoalManager.HasGoal(itemData.GoalId) &&
           !_levelGoalManager.IsVisuallyCompleted(itemData.GoalId);
}

void Level::RemoveItemData(const GridIndex& cell, PopCallback popCallback)
{
    // For items that leave without going through Pop, which would have called OnPopped. It has to
    // come before Clear, while the cell still knows its item.
    if (const ItemData& itemData = _levelData[cell]; popCallback == PopCallback::Forced && itemData.IsItem())
        itemData.item->OnPopped(itemData.item->PoolInstanceId());
    _levelData.Clear(cell);
}

void Level::RemoveItemDataAndDespawn(const ItemData& itemData, PopCallback popCallback)
{
    // The argument may refer to the very cell that is cleared below.
    const ItemData removed = itemData;
    // A large item may have lost that cell to another one.
    if (_levelData[removed.gridIndex] == removed)
        RemoveItemData(removed.gridIndex, popCallback);
    // Clears the main cell and the proxies as far as they still hold this item. Clear is called
    // directly, so that a forced OnPopped isn't repeated for each cell.
    if (const auto* multiGrid = dynamic_cast<const IMultiGrid*>(removed.item)) {
        const auto clear = [&](const GridIndex& cell) {
            if (_levelData[cell] == removed)
                _levelData.Clear(cell);
        };
        clear(multiGrid->MainGridIndex());
        std::ranges::for_each(multiGrid->ProxyGridIndices(), clear);
    }
    // Last, because the cells to clear are read from the item itself.
    Despawn(*removed.item);
}

ItemData Level::ReplaceItem(const ItemData& itemData, int newItemId, SpawnSource spawnSource)
{
    // Copied first, since the argument may refer to the board data that the removal clears.
    const GridIndex cell = itemData.gridIndex;
    RemoveItemDataAndDespawn(itemData);
    return _itemSpawnerSystem.SpawnTo(newItemId, cell, spawnSource);
}

ItemData Level::SwapItemAtGridIndex(const GridIndex& cell, int itemId, const PopSource& popSource,
                                    SpawnSource spawnSource)
{
    const ItemData old = _levelData[cell];
    Transaction* const collect =
        ShouldCollect(old)
            ? old.item->CreatePopCollectTransaction(old, popSource, _goalPanel.GetCollectPosition(old.GoalId))
            : nullptr;
    // Once a collecting transaction has started, the old item is left to it. Despawning it here
    // would take it away while it is being collected.
    if (collect != nullptr)
        _tm.AddAndStart(*collect);
    else
        RemoveItemDataAndDespawn(old);
    return _itemSpawnerSystem.SpawnTo(itemId, cell, spawnSource);
}

void Level::Despawn(Item& item)
{
    _itemPool.Despawn(item);
}

} // namespace game
