#pragma once

#include "board/data/GridIndex.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class ItemSpawnerSystem;
class Level;
class LevelData;
class LevelHardLockData;

// Puts a new item into a cell, as if a match had made it there. What was in the cell is gone.
class DebugInsertItemTransaction : public Transaction {
public:
    DebugInsertItemTransaction& SetData(const GridIndex& insertAt, int itemId);

    Task<> Start() override;

private:
    ItemSpawnerSystem& _itemSpawnerSystem = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelHardLockData& _levelHardLockData = inject;

    GridIndex _insertAt;
    int _itemId = 0;
};

} // namespace game
