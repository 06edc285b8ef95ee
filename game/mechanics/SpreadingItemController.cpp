#include "mechanics/SpreadingItemController.h"

#include "board/data/ItemId.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/EmptySpreadingItem.h"
#include "board/items/ISpreadingItem.h"
#include "board/level/Level.h"
#include "board/transactions/TransactionManager.h"
#include "mechanics/ItemSpawnerSystem.h"

#include <algorithm>

namespace game {

void SpreadingItemController::Initialize()
{
    const ItemData* found = nullptr;
    for (int layer = 0; layer < _levelData.LayerCount() && found == nullptr; ++layer)
        for (int x = 0; x < _levelData.Width(); ++x)
            for (int y = 0; y < _levelData.Height(); ++y)
                if (dynamic_cast<ISpreadingItem*>(_levelData[{x, y, layer}].item) != nullptr)
                    found = &_levelData[{x, y, layer}];
    if (found == nullptr)
        return;

    _itemId = found->Id;
    _layer = found->gridIndex.Layer;
    const int goalId = found->GoalId;
    const int helibombValue = dynamic_cast<ISpreadingItem&>(*found->item).HelibombSpreadValue();
    for (int x = 0; x < _levelData.Width(); ++x)
        for (int y = 0; y < _levelData.Height(); ++y)
            if (IsOpen({x, y}) && !HasSpreadingItem({x, y})) {
                const GridIndex cell{x, y, _layer};
                Item& empty =
                    *_itemSpawnerSystem
                         .SpawnTo(ItemId::EmptySpreadingItem, cell, SpawnSource::BoardInitialization)
                         .item;
                dynamic_cast<EmptySpreadingItem&>(empty).Initialize(goalId, helibombValue);
                _levelData.GetRef(cell).GoalId = goalId;
            }
}

bool SpreadingItemController::IsOpen(const GridIndex& cell) const
{
    return !_levelPlacementData.HasWallAt({cell.X, cell.Y}) &&
           !_levelPlacementData.HasSpawnSeparatorAt({cell.X, cell.Y});
}

const ItemData& SpreadingItemController::GetVisible(const GridIndex& cell) const
{
    return _levelData[_levelData.GetVisibleGridIndex(cell)];
}

bool SpreadingItemController::HasSpreadingItem(const GridIndex& cell) const
{
    return HasSpreadingItemInLevel() && _levelData[cell.OnLayer(_layer)].Id == _itemId;
}

bool SpreadingItemController::TrySpread(const GridIndex& target)
{
    if (!HasSpreadingItemInLevel() || !IsOpen(target) || HasSpreadingItem(target))
        return false;
    // Other obstacles keep it off.
    const int visibleId = GetVisible(target).Id;
    if (visibleId != ItemId::Null && visibleId != ItemId::EmptySpreadingItem &&
        !ItemId::IsMatchItem(visibleId) && !ItemId::IsSpecialItemOrCombo(visibleId))
        return false;

    const GridIndex cell = target.OnLayer(_layer);
    if (_levelData[cell].Id == ItemId::EmptySpreadingItem)
        _level.RemoveItemDataAndDespawn(_levelData[cell], PopCallback::Forced);
    Item& item = *_itemSpawnerSystem.SpawnTo(_itemId, cell, SpawnSource::SpreadingItem).item;
    if (Transaction* const creation = dynamic_cast<ISpreadingItem&>(item).CreateCreationTransaction(cell))
        _tm.AddAndStart(*creation);
    return true;
}

bool SpreadingItemController::TrySpreadFrom(const GridIndex& from, const GridIndex& target)
{
    return HasSpreadingItem(from) && TrySpread(target);
}

void SpreadingItemController::TrySpreadAll(std::span<const GridIndex> cells)
{
    if (std::ranges::any_of(cells, [this](const GridIndex& cell) { return HasSpreadingItem(cell); }))
        for (const GridIndex& cell : cells)
            TrySpread(cell);
}

void SpreadingItemController::TryInfect(const Transaction& transaction, const GridIndex& cell)
{
    if (!HasSpreadingItem(cell))
        return;
    // What covers it keeps it in.
    const int visibleId = GetVisible(cell).Id;
    if (visibleId == _itemId || ItemId::IsMatchItem(visibleId) || ItemId::IsSpecialItemOrCombo(visibleId))
        Infect(transaction);
}

void SpreadingItemController::TryInfect(const Transaction& source, const Transaction& target)
{
    if (IsInfected(source))
        Infect(target);
}

void SpreadingItemController::Infect(const Transaction& transaction)
{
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
