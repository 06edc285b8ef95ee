/*
 * Advances one item of the board by one step. Move computes the next position and asks
 * FindObstacle what stops it there; then GoOn takes the position, or one of the stopping methods
 * or Land sets state and speed. The item and its move record always change cells together, in
 * ChangeCell, while the planner looks after paths and their locks. Items hear of starts, stops and
 * landings after the game loop.
 */
#include "mechanics/DropMover.h"

#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/items/Item.h"
#include "board/transactions/ItemEventTransaction.h"
#include "board/transactions/ItemOnGroundTransaction.h"
#include "board/transactions/LevelHardLockData.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionManager.h"
#include "mechanics/DropPlanner.h"
#include "mechanics/LevelMoveData.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>

namespace game {

namespace {

// Distance from an item's middle to its edge, straight and diagonally.
constexpr float halfCell = 0.5f;
// Half the diagonal of a cell with sides of 1, the square root of 0.5.
constexpr float halfDiagonal = 0.70710677f;

// The least distance of two items: in one column, and squared where one slides past the other.
constexpr float minDistance = 1;
// Items in diagonal neighbours are 1 apart both ways, which makes 2 when squared. The limit lies a
// little lower, so that rounding doesn't stop them.
constexpr float minSlideDistanceSqr = 1.9999f;

// How much faster than the item below one has to be to bounce on it.
constexpr float bounceSpeed = 5;

// The way is free, but an item that was stopped lately still waits until its inertia has run out.
StopReason WaitFor(const ItemMoveData& item)
{
    return item.Inertia > Seconds(0) ? StopReason::Inertia : StopReason::None;
}

} // namespace

Vec2 DropMover::CenterOf(const GridIndex& cell) const
{
    return _levelPlacementData.GetGridIndexPosition(cell);
}

// The record's cell has to hold an item, as the pointer is followed without a check.
Item& DropMover::ItemOf(const ItemMoveData& item) const
{
    return *_levelData[item.gridIndex].item;
}

void DropMover::Move(ItemMoveData& item, Seconds step)
{
    const float speed = item.GetNextSpeed(step);
    const NextPosition next = GetNextPosition(item, speed * step.count());
    const Obstacle obstacle = FindObstacle(item, next);
    // Read before the switch, since most of its cases change the state.
    const bool wasDropping = item.State == ItemState::Dropping;

    switch (obstacle.Reason) {
    case StopReason::None:
        // Has to be set before GoOn, which may copy the record into another cell and empty this
        // one. For the same reason this case returns instead of going on to the code below.
        item.LastStopReason = StopReason::None;
        GoOn(item, next, speed);
        return;
    case StopReason::AnotherItem:
        StopAtItem(item, obstacle.Item);
        break;
    case StopReason::SelfPhantomWall:
        // The item's own cell is walled off, so it waits in the middle of that cell.
        item.Pos = CenterOf(item.gridIndex);
        StopAtWall(item);
        break;
    case StopReason::PhantomWall:
        StopAtWall(item);
        break;
    case StopReason::TargetReached:
        Land(item);
        break;
    case StopReason::Inertia:
        item.State = ItemState::GoingToDrop;
        item.Speed = DropConstantValues::MinSpeed;
        item.Inertia = std::max(item.Inertia - step, Seconds(0));
        break;
    }
    item.LastStopReason = obstacle.Reason;

    const ItemData& below = _levelData[item.gridIndex.Bottom()];
    if (wasDropping && below.IsItem() && below.State == ItemState::Idle)
        below.item->OnItemDroppedTopOfItWhileIdle();
}

// Follows the path around one corner at most. With 0.1 left to the first cell and a distance of
// 0.25, the item ends 0.15 beyond it, towards the last one.
DropMover::NextPosition DropMover::GetNextPosition(const ItemMoveData& item, float distance) const
{
    const Vec2 first = CenterOf(item.Path.First);
    const float toFirst = glm::distance(item.Pos, first);
    if (distance <= toFirst)
        return {item.Pos + item.Direction * distance, item.Direction, item.Path.First, false};
    // Without a second leg the item ends at the first cell and the rest of the distance is
    // dropped. Equal cells are caught here, too, as their difference is zero and has no direction
    // to normalize.
    if (!item.Path.HasSecondPath() || item.Path.Last == item.Path.First)
        return {first, item.Direction, item.Path.First, false};
    const Vec2 direction = glm::normalize(CenterOf(item.Path.Last) - first);
    return {first + direction * (distance - toFirst), direction, item.Path.Last, true};
}

// The checks go from strongest to weakest: the end of the path, a free way, phantom walls, walls,
// and last the item in the next cell.
DropMover::Obstacle DropMover::FindObstacle(const ItemMoveData& item, const NextPosition& next) const
{
    const bool isSliding = next.NextCell.X != item.gridIndex.X;
    const Vec2 edge = next.Pos + next.Direction * (isSliding ? halfDiagonal : halfCell);
    GridIndex probe = _levelPlacementData.GetGridIndexAtPosition(edge);
    // The edge of a sliding item may lie in a cell beside its way, but only the cell to which it slides can
    // stop it.
    if (isSliding && probe != item.gridIndex)
        probe = next.NextCell;
    // Compares heights only, so a step that would go past the target ends there as well.
    if (next.Pos.y <= CenterOf(item.Path.Target()).y || !_levelData.IsInsideGridBounds(probe))
        return {StopReason::TargetReached};
    const ItemMoveData& other = _levelMoveData.MoveData[probe];
    if (next.NextCell == item.gridIndex || other.Index == item.Index)
        return {StopReason::None};

    // True until the item sinks below the middle of its own cell. From then on it is leaving, and
    // an empty cell behind a phantom wall no longer stops it.
    const bool isEntering = item.Pos.y >= CenterOf(item.gridIndex).y;
    if (isEntering && _levelPhantomWallData.IsInAnyPhantomWall(item.gridIndex))
        return {StopReason::SelfPhantomWall};
    if (_levelPhantomWallData.IsInAnyPhantomWall(probe))
        return {isEntering || !other.IsNull() ? StopReason::PhantomWall : StopReason::None};

    // Before a wall, an item sets out only if there is room beyond the gap. The reason names no
    // item, so StopAtItem slows it to the least speed.
    if (isEntering && _levelPlacementData.HasWallAt(probe) &&
        !_levelPlacementData.HasWallAt(item.gridIndex) && !_planner.HasRoomBeyondGap(item.gridIndex))
        return {StopReason::AnotherItem};
    return other.IsNull() ? Obstacle{WaitFor(item)} : FindItemInTheWay(item, other, next.Pos);
}

DropMover::Obstacle DropMover::FindItemInTheWay(const ItemMoveData& item, const ItemMoveData& other,
                                                Vec2 next) const
{
    if (!_planner.WillLeaveGrid(other)) {
        // The next cell has been taken since the item left the middle of its own, so it goes back there.
        const bool isTooLate = item.Pos.y < CenterOf(item.gridIndex).y;
        return isTooLate ? Obstacle{StopReason::TargetReached} : Obstacle{StopReason::AnotherItem, &other};
    }

    if (other.gridIndex.X != item.gridIndex.X) {
        // The other item is still coming into its cell from above, so it only crosses the way and
        // isn't named.
        if (other.State == ItemState::Dropping && other.Pos.y > CenterOf(other.gridIndex).y)
            return {StopReason::AnotherItem};
        const Vec2 apart = next - other.Pos;
        // At 1 across and 1 down the square is 2 and the item may go on; at 1 and 0.9 it is 1.81
        // and the item stops.
        if (glm::dot(apart, apart) > minSlideDistanceSqr)
            return {WaitFor(item)};
        return {StopReason::AnotherItem, &other};
    }
    // In one column a distance of 1.05 is enough and exactly 1 isn't. Inertia counts only behind
    // an item that is already falling.
    if (next.y - other.Pos.y > minDistance)
        return {other.State == ItemState::Dropping ? WaitFor(item) : StopReason::None};
    return {StopReason::AnotherItem, &other};
}

void DropMover::GoOn(ItemMoveData& item, const NextPosition& position, float speed)
{
    if (item.State != ItemState::Dropping) {
        item.State = ItemState::Dropping;
        item.IsToldToFall = true;
        TellAfterGameLoop(_tm, ItemOf(item), &Item::OnDropStarted);
    }

    item.Pos = position.Pos;
    item.Speed = speed;
    // The first cell lies behind the item, so the path goes on with what is left of it.
    if (position.IsPastFirst)
        _planner.SetPath(item, item.Path.Rest());

    // In the upper half of its cell the item needs no other one. Below the middle it locks the
    // next cell, so that nothing else moves in.
    if (item.Pos.y >= CenterOf(item.gridIndex).y)
        return;
    // A sliding item belongs to the cell it slides to as soon as it leaves its own.
    const GridIndex next = item.Path.First.X != item.gridIndex.X ? item.Path.First : item.gridIndex.Bottom();
    _levelHardLockData.Lock(next, item.Index);
    // The cell changes only when the position crosses the border, which may take several steps
    // after the lock.
    if (_levelPlacementData.GetGridIndexAtPosition(item.Pos) != item.gridIndex)
        ChangeCell(item, next);
}

// Moves the record and the item to the new cell and empties the old one. The locks go first, as
// they are found by the index in the record, which is cleared at the end.
void DropMover::ChangeCell(ItemMoveData& item, const GridIndex& cell)
{
    const GridIndex old = item.gridIndex;
    _levelHardLockData.Unlock(cell, item.Index);
    _levelMoveData.PathLocks.Unlock(cell, item.Index);
    _levelMoveData.PathLocks.Unlock(old, item.Index);

    // Set before the copy, so the record in the new cell already names that cell.
    item.gridIndex = cell;
    _levelMoveData.MoveData[cell] = item;
    _levelData.SetItem(cell, ItemData(_levelData[old]));
    item = {};
    _levelData.Clear(old);
}

void DropMover::StopAtItem(ItemMoveData& item, const ItemMoveData* other)
{
    const bool isOtherDropping = other != nullptr && other->State == ItemState::Dropping;
    const float otherSpeed = other != nullptr ? other->Speed : DropConstantValues::MinSpeed;
    // Compared before the speed is reduced below. At speed 8, an item hitting one at speed 2
    // bounces, as 6 is at least 5; at speed 6 it doesn't. An item that was already held up by
    // another one doesn't bounce again.
    const bool isBounce = item.Speed - otherSpeed >= bounceSpeed && item.State == ItemState::Dropping &&
                          item.LastStopReason != StopReason::AnotherItem;

    // A little slower than the item in its way, so that it doesn't hit that one again in the next step.
    item.Speed = std::clamp(0.9f * otherSpeed, DropConstantValues::MinSpeed, DropConstantValues::MaxSpeed);
    if (!isOtherDropping)
        item.Inertia = DropConstantValues::Inertia;
    if (isBounce)
        TellStopped(item, StopReason::AnotherItem);
    // Behind a falling item it stays in Dropping, so no second start is announced when it goes on.
    if (!isOtherDropping && item.State == ItemState::Dropping)
        item.State = ItemState::GoingToDrop;
}

void DropMover::StopAtWall(ItemMoveData& item)
{
    if (item.State == ItemState::Dropping && item.LastStopReason != StopReason::PhantomWall)
        TellStopped(item, StopReason::PhantomWall);
    item.State = ItemState::GoingToDrop;
    // Comes after TellStopped, which has to read the velocity of the fall.
    item.ResetSpeed();
}

void DropMover::TellStopped(ItemMoveData& item, StopReason reason)
{
    item.IsToldToFall = false;
    // The velocity is captured by value, because the record may have changed or moved by the time
    // the item is told.
    TellAfterGameLoop(_tm, ItemOf(item), [reason, velocity = item.Velocity()](Item& stopped) {
        stopped.OnStoppedWhileDropping(reason, velocity);
    });
}

void DropMover::Land(ItemMoveData& item)
{
    // An item that has just left its place may have to go back there.
    const bool hasFallen = std::exchange(item.IsToldToFall, false) || item.State == ItemState::Dropping;
    const Vec2 velocity = item.Velocity();
    // The item stops short of its target, so the locks on the rest of its way have to go. The path
    // is still needed for that and is cleared only afterwards.
    if (item.Path.Target() != item.gridIndex)
        _planner.ReleaseLocks(item);
    item.State = ItemState::Idle;
    item.Pos = CenterOf(item.gridIndex);
    item.ResetSpeed();
    _planner.SetPath(item, {});
    // An item that never started to fall is put in its place without an event.
    if (!hasFallen)
        return;

    // Worked out now and passed on by value, so the event describes the cell in which the item
    // landed.
    const bool isOnGround = _levelPlacementData.IsOnGround(item.gridIndex);
    TellAfterGameLoop(_tm, ItemOf(item),
                      [velocity, isOnGround](Item& landed) { landed.OnDropFinished(velocity, isOnGround); });
    if (isOnGround)
        _tm.AddPostGameLoopTransaction(
            _tm.CreateTransaction<ItemOnGroundTransaction>().SetData(item.gridIndex));
}

} // namespace game
