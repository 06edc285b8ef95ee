#pragma once

#include "board/data/GridIndex.h"
#include "engine/container/Inject.h"

#include <span>
#include <unordered_set>

namespace game {

class ItemSpawnerSystem;
class Level;
class LevelData;
class LevelPlacementData;
class Transaction;
class TransactionManager;
struct ItemData;

// Lets the level's spreading item (jam) grow: into all cells of a match that has one of its cells, into the
// cell to which an item is swapped from it, and through explosions. An explosion that starts on the item or
// passes it is infected, and carries it into every cell that it hits. In levels without a spreading item
// nothing happens.
class SpreadingItemController {
public:
    // Call it when the board is filled.
    void Initialize();

    bool HasSpreadingItemInLevel() const { return _itemId != 0; }
    bool HasSpreadingItem(const GridIndex& cell) const;
    // Both are false where the topmost item of the cell is another obstacle.
    bool CanSpreadFrom(const GridIndex& cell) const;
    bool CanSpreadTo(const GridIndex& cell) const;
    int HelibombSpreadValue() const { return _helibombValue; }

    // True if the item has grown into the target.
    bool TrySpread(const GridIndex& target);
    bool TrySpreadFrom(const GridIndex& from, const GridIndex& target);
    // Grows into all of the cells if one of them has the spreading item.
    void TrySpreadAll(std::span<const GridIndex> cells);

    // Infects an explosion if the spreading item can leave the cell. Call it for the cell where the explosion
    // starts and for each cell that it passes.
    void TryInfect(const Transaction& transaction, const GridIndex& cell);
    // Infects the target if the source is infected. Call it when an explosion starts another transaction.
    void TryInfect(const Transaction& source, const Transaction& target);
    void Infect(const Transaction& transaction);
    bool IsInfected(const Transaction& transaction) const;
    // Grows into the target if the transaction is infected. Call it for each cell that an explosion hits.
    bool TrySpreadFromTransaction(const Transaction& transaction, const GridIndex& target);

private:
    const ItemData& GetVisible(const GridIndex& cell) const;

    ItemSpawnerSystem& _itemSpawnerSystem = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    TransactionManager& _tm = inject;

    int _itemId = 0;
    int _layer = 0;
    int _helibombValue = 0;
    // The PoolInstanceIds of infected transactions. They never come again in a level, so none is removed.
    std::unordered_set<int> _infected;
};

} // namespace game
