/*
 * Replaces the item in a cell, or spawns one if the cell holds none, between deactivating and
 * activating the game.
 */
#include "devtools/edits/DebugInsertItemTransaction.h"

#include "board/level/Level.h"
#include "board/transactions/LevelHardLockData.h"
#include "mechanics/ItemSpawnerSystem.h"

namespace game {

DebugInsertItemTransaction& DebugInsertItemTransaction::SetData(const GridIndex& insertAt, int itemId)
{
    _insertAt = insertAt;
    _itemId = itemId;
    return *this;
}

Task<> DebugInsertItemTransaction::Start()
{
    // A copy, so it still describes the old content after the game has been deactivated. Popped
    // items, walls, spawn separators and locked cells end the transaction before it changes
    // anything.
    const ItemData itemData = _levelData[_insertAt];
    if (itemData.IsPopped() || itemData.IsWall() || itemData.IsSpawnSeparator() ||
        _levelHardLockData.IsLocked(_insertAt))
        co_return;
    // The board has to look for matches and moves anew.
    _level.DeactivateGame();
    if (itemData.IsItem())
        _level.ReplaceItem(itemData, _itemId, SpawnSource::Merge);
    else
        _itemSpawnerSystem.SpawnTo(_itemId, _insertAt, SpawnSource::Merge);
    _level.ActivateGame();
}

} // namespace game
