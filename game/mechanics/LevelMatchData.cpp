/*
 * Keeps a match record for each cell in step with the board. Where a cell is empty or its item is
 * falling, the record describes the item that is on its way there and is marked as targeted.
 */
#include "mechanics/LevelMatchData.h"

#include "board/data/AutoMatchDisableData.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelTargetData.h"
#include "board/items/Item.h"
#include "engine/Time.h"

namespace game {

void LevelMatchData::Initialize()
{
    _cells.Fill({});
    Sync();
}

void LevelMatchData::Sync()
{
    for (const GridIndex& cell : _levelData.Cells())
        // Items that pass through a wall cell don't match there.
        if (!_levelPlacementData.HasWallAt(cell))
            Sync(cell);
}

void LevelMatchData::Sync(const GridIndex& cell)
{
    const ItemData* itemData = &_levelData[cell];
    bool isTargeted = false;
    if (itemData->IsNull() || itemData->State == ItemState::Dropping) {
        itemData = &_levelTargetData.GetItemTargetingAt(cell);
        isTargeted = itemData->IsItem();
    }

    ItemMatchData& matchData = _cells[cell];
    // Another item starts with a fresh record. The same one keeps its record, and with it the time
    // for which it has waited.
    if (matchData.Index != itemData->Index) {
        matchData = ItemMatchData::Of(*itemData);
    } else {
        // From falling to a state below it means the item came to rest just now.
        // MatchController::SetRoot prefers the cell with the latest such frame.
        const bool hasStopped =
            matchData.State == ItemState::Dropping && itemData->State < ItemState::Dropping;
        if (hasStopped)
            matchData.StoppedFrame = Time::FrameCount();
        matchData.State = itemData->State;
        matchData.Color = itemData->Color;
    }
    matchData.IsTargeted = isTargeted;
    // The records that InitialBoard tries out have no Item.
    matchData.IsDisabledForMatch =
        itemData->item != nullptr &&
        _autoMatchDisableData.PoolInstanceIds.contains(itemData->item->PoolInstanceId());
}

} // namespace game
