/*
 * Keeps a spreading item on the one layer where it was found and grows it cell by cell. Initialize
 * learns the item's id, layer and values from the filled board and puts an EmptySpreadingItem into
 * the playable cells without it. All growth goes through TrySpread, which swaps that placeholder
 * for the real item. Explosions are remembered by their PoolInstanceId, so that a later hit can
 * tell whether they carry the item.
 */
#include "mechanics/SpreadingItemController.h"

#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/ISpreadingItem.h"
#include "board/level/Level.h"
#include "board/transactions/TransactionManager.h"
#include "mechanics/ItemSpawnerSystem.h"
#include "obstacles/jam/EmptySpreadingItem.h"

#include <algorithm>

namespace game {

void SpreadingItemController::Initialize()
{
    const ItemData* found = nullptr;
    // The search goes on to the end of a layer but not to the next one. The lowest layer with a
    // spreading item counts, and on it the last cell found.
    for (int layer = _levelData.BottomLayer(); layer <= _levelData.TopLayer() && found == nullptr; ++layer)
        for (const GridIndex& cell : _levelData.Cells())
            if (const ItemData& itemData = _levelData[cell.OnLayer(layer)];
                dynamic_cast<ISpreadingItem*>(itemData.item) != nullptr)
                found = &itemData;
    if (found == nullptr)
        return;

    // These must be set before the loop below, because HasSpreadingItem compares with _itemId and
    // _layer. With _itemId left at 0, the controller counts the level as one without a spreading
    // item.
    _itemId = found->Id;
    _layer = found->gridIndex.Layer;
    // Copied before anything is spawned, so that the loop doesn't depend on the entry to which
    // found points.
    const int goalId = found->GoalId;
    _helibombValue = dynamic_cast<ISpreadingItem&>(*found->item).HelibombSpreadValue();
    for (const GridIndex& cell : _levelData.Cells())
        if (_levelPlacementData.IsPlayable(cell) && !HasSpreadingItem(cell)) {
            const GridIndex free = cell.OnLayer(_layer);
            Item& empty = *_itemSpawnerSystem
                               .SpawnTo(ItemId::EmptySpreadingItem, free, SpawnSource::BoardInitialization)
                               .item;
            dynamic_cast<EmptySpreadingItem&>(empty).Initialize(goalId, _helibombValue);
            // The placeholder's data gets the same goal as the item that was found.
            _levelData.GetRef(free).GoalId = goalId;
        }
}

const ItemData& SpreadingItemController::GetVisible(const GridIndex& cell) const
{
    return _levelData[_levelData.GetVisibleGridIndex(cell)];
}

bool SpreadingItemController::HasSpreadingItem(const GridIndex& cell) const
{
    // The cell's own layer is ignored, so callers may pass a cell of any layer.
    return HasSpreadingItemInLevel() && _levelData[cell.OnLayer(_layer)].Id == _itemId;
}

bool SpreadingItemController::CanSpreadFrom(const GridIndex& cell) const
{
    if (!HasSpreadingItem(cell))
        return false;
    // The item may lie beneath others. A match item or special item on top lets it out, while
    // another obstacle holds it back.
    const int visibleId = GetVisible(cell).Id;
    return visibleId == _itemId || ItemId::IsMatchItem(visibleId) || ItemId::IsSpecialItemOrCombo(visibleId);
}

bool SpreadingItemController::CanSpreadTo(const GridIndex& cell) const
{
    if (!HasSpreadingItemInLevel() || !_levelPlacementData.IsPlayable(cell) || HasSpreadingItem(cell))
        return false;
    const int visibleId = GetVisible(cell).Id;
    // A cell with nothing visible, or with only the placeholder, can be grown into as well.
    return visibleId == ItemId::Null || visibleId == ItemId::EmptySpreadingItem ||
           ItemId::IsMatchItem(visibleId) || ItemId::IsSpecialItemOrCombo(visibleId);
}

bool SpreadingItemController::TrySpread(const GridIndex& target)
{
    if (!CanSpreadTo(target))
        return false;
    const GridIndex cell = target.OnLayer(_layer);
    // The placeholder lies on the same layer, so it has to go before the real item is spawned
    // there.
    if (_levelData[cell].Id == ItemId::EmptySpreadingItem)
        _level.RemoveItemDataAndDespawn(_levelData[cell], PopCallback::Forced);
    Item& item = *_itemSpawnerSystem.SpawnTo(_itemId, cell, SpawnSource::SpreadingItem).item;
    // An item may have no creation transaction; it has grown all the same, and the result is true.
    if (Transaction* const creation = dynamic_cast<ISpreadingItem&>(item).CreateCreationTransaction(cell))
        _tm.AddAndStart(*creation);
    return true;
}

bool SpreadingItemController::TrySpreadFrom(const GridIndex& from, const GridIndex& target)
{
    // Only the presence of the item counts here, not CanSpreadFrom, so what lies on top of the
    // source cell doesn't matter.
    return HasSpreadingItem(from) && TrySpread(target);
}

void SpreadingItemController::TrySpreadAll(std::span<const GridIndex> cells)
{
    // The condition is checked once, before any growth. Cells that can't take the item are passed
    // over without stopping the rest.
    if (std::ranges::any_of(cells, [this](const GridIndex& cell) { return HasSpreadingItem(cell); }))
        for (const GridIndex& cell : cells)
            TrySpread(cell);
}

void SpreadingItemController::TryInfect(const Transaction& transaction, const GridIndex& cell)
{
    // A cell that doesn't let the item out leaves an earlier infection as it is.
    if (CanSpreadFrom(cell))
        Infect(transaction);
}

void SpreadingItemController::TryInfect(const Transaction& source, const Transaction& target)
{
    if (IsInfected(source))
        Infect(target);
}

void SpreadingItemController::Infect(const Transaction& transaction)
{
    // Infecting the same transaction again changes nothing, as the set keeps each id once.
    _infected.insert(transaction.PoolInstanceId());
}

bool SpreadingItemController::IsInfected(const Transaction& transaction) const
{
    return _infected.contains(transaction.PoolInstanceId());
}

bool SpreadingItemController::TrySpreadFromTransaction(const Transaction& transaction,
                                                       const GridIndex& target)
{
    return IsInfected(transaction) && TrySpread(target);
}

} // namespace game
