#pragma once

#include "board/data/GridIndex.h"
#include "engine/container/Inject.h"

namespace game {

class LevelData;
class LevelHardLockData;
class LevelPhantomWallData;
class LevelPlacementData;
class LevelTargetData;
struct DropPath;
struct ItemMoveData;
struct LevelMoveData;

// Decides where items fall: straight down as far as their column is free, or else one column aside into a
// cell that nothing from above can fill. Items pass through gaps in a column but never rest there. The cells
// of a path are claimed, so that no two items plan to end in the same one.
class DropPlanner {
public:
    // Plans the item of the cell anew; it may keep its path.
    void Plan(const GridIndex& cell);
    void SetPath(ItemMoveData& item, const DropPath& path);
    // Gives up all cells that the item has claimed, because it won't reach the end of its path.
    void ReleaseLocks(const ItemMoveData& item);

    // Whether the item's path leads out of its cell.
    bool WillLeaveGrid(const ItemMoveData& item) const;
    // Whether an item that goes into the gap below the cell comes out again, even if all that falls before it
    // goes no further.
    bool HasRoomBeyondGap(const GridIndex& cell) const;

private:
    enum class Side { Left = -1, Right = 1 };

    DropPath FindPath(const ItemMoveData& item, const GridIndex& start) const;
    int FindLastFreeRow(const ItemMoveData& item, const GridIndex& start) const;
    bool IsFreeFor(const ItemMoveData& item, const GridIndex& cell) const;
    // The next cell below that is free or about to be; the cell itself where there is none.
    GridIndex GetNextFreeBelow(const GridIndex& cell) const;
    GridIndex GetTargetBeyondWall(const GridIndex& start) const;
    bool CanDropBelow(const ItemMoveData& item) const;

    bool CanCrossDrop(const ItemMoveData& item, Side side) const;
    bool IsOpenForCrossDrop(const ItemMoveData& item, const GridIndex& cell) const;
    bool IsLeftToItemAbove(const ItemMoveData& item, Side side) const;
    bool IsFilledFromAbove(const GridIndex& cell) const;

    void LockPath(const ItemMoveData& item);
    void UnlockPath(const ItemMoveData& item);
    float HeightAboveCenter(const ItemMoveData& item) const;

    LevelData& _levelData = inject;
    LevelHardLockData& _levelHardLockData = inject;
    LevelMoveData& _levelMoveData = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    LevelTargetData& _levelTargetData = inject;
};

} // namespace game
