#pragma once

#include "board/data/GridIndex.h"
#include "engine/Inject.h"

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

// Lets the level's spreading item grow: into the cells of a match that touches it, with an item that is
// swapped out of it, and through explosions that come from it or pass it. Those are infected then, and carry
// it into whatever they hit. In levels without one nothing happens.
class SpreadingItemController {
public:
    // When the board is filled.
    void Initialize();

    bool HasSpreadingItemInLevel() const { return _itemId != 0; }
    bool HasSpreadingItem(const GridIndex& cell) const;
    // Other obstacles keep it in its cell, and off theirs.
    bool CanSpreadFrom(const GridIndex& cell) const;
    bool CanSpreadTo(const GridIndex& cell) const;
    int HelibombSpreadValue() const { return _helibombValue; }

    // These answer whether it has grown into the target.
    bool TrySpread(const GridIndex& target);
    bool TrySpreadFrom(const GridIndex& from, const GridIndex& target);
    // Into all of them, if it is in one.
    void TrySpreadAll(std::span<const GridIndex> cells);

    // For explosions, in the cell where they start and in those that they pass.
    void TryInfect(const Transaction& transaction, const GridIndex& cell);
    // For their parts.
    void TryInfect(const Transaction& source, const Transaction& target);
    void Infect(const Transaction& transaction);
    bool IsInfected(const Transaction& transaction) const;
    // For each cell that an explosion hits.
    bool TrySpreadFromTransaction(const Transaction& transaction, const GridIndex& target);

private:
    const ItemData& GetVisible(const GridIndex& cell) const;
    bool IsOpen(const GridIndex& cell) const;

    ItemSpawnerSystem& _itemSpawnerSystem = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    TransactionManager& _tm = inject;

    int _itemId = 0;
    int _layer = 0;
    int _helibombValue = 0;
    // Uses of transactions, which never come again in a level.
    std::unordered_set<int> _infected;
};

} // namespace game
