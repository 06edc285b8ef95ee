#pragma once

#include "board/items/ItemData.h"
#include "board/transactions/StopReason.h"
#include "engine/container/Inject.h"

namespace game {

class DropPlanner;
class LevelData;
class LevelHardLockData;
class LevelPhantomWallData;
class LevelPlacementData;
class TransactionManager;
struct ItemMoveData;
struct LevelMoveData;

// Moves one item of the board along its path until something is in its way.
class DropMover {
public:
    // When the item comes into another cell its record moves there, and `item` is empty afterwards.
    void Move(ItemMoveData& item, Seconds step);

private:
    struct NextPosition {
        Vec2 Pos;
        // The direction in which the item moves on from Pos, and the cell to which that leads.
        Vec2 Direction;
        GridIndex NextCell;
        bool IsPastFirst;
    };
    struct Obstacle {
        StopReason Reason;
        // The item that is in the way. Null where none is, or where it only crosses the way.
        const ItemMoveData* Item = nullptr;
    };

    NextPosition GetNextPosition(const ItemMoveData& item, float distance) const;
    Obstacle FindObstacle(const ItemMoveData& item, const NextPosition& next) const;
    Obstacle FindItemInTheWay(const ItemMoveData& item, const ItemMoveData& other, Vec2 next) const;

    void GoOn(ItemMoveData& item, const NextPosition& next, float speed);
    void ChangeCell(ItemMoveData& item, const GridIndex& cell);
    void StopAtItem(ItemMoveData& item, const ItemMoveData* other);
    void StopAtWall(ItemMoveData& item);
    void Land(ItemMoveData& item);
    void TellStopped(ItemMoveData& item, StopReason reason);

    Vec2 CenterOf(const GridIndex& cell) const;
    Item& ItemOf(const ItemMoveData& item) const;

    DropPlanner& _planner = inject;
    LevelData& _levelData = inject;
    LevelHardLockData& _levelHardLockData = inject;
    LevelMoveData& _levelMoveData = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    TransactionManager& _tm = inject;
};

} // namespace game
