/*
 * Plans the fall of one item at a time, as a path of one or two legs. Plan() tries the item's own
 * column first, then the left and the right diagonal; FindPath() turns a start cell into a path,
 * and SetPath() trades the claims of the old path for those of the new one. Claims are shared
 * between items: the target in LevelTargetData, the cells on the way in PathLocks. An occupied
 * cell counts as free once its item has a path out of it, so the result depends on which items
 * were planned before.
 */
#include "mechanics/DropPlanner.h"

#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelTargetData.h"
#include "board/transactions/LevelHardLockData.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "mechanics/LevelMoveData.h"

#include <glm/geometric.hpp>

namespace game {

void DropPlanner::Plan(const GridIndex& cell)
{
    ItemMoveData& item = _levelMoveData.MoveData[cell];
    // Kept from before the state changes below: a resting item needs the stricter check in
    // CanDropBelow() and the switch to GoingToDrop.
    const bool wasIdle = item.State == ItemState::Idle;

    // An item below the middle of its cell keeps to the column that it has chosen.
    const auto isAcceptable = [&](const DropPath& path) {
        // The minimum of 1 rejects an empty path (0) and one that only leads to the middle of the
        // item's own cell (0.5).
        return path.GetLengthFrom(cell) >= 1 && (!item.Path.HasPath() || HeightAboveCenter(item) >= 0 ||
                                                 path.Target().X == item.Path.Target().X);
    };
    const auto choose = [&] {
        // FindPath() doesn't look at path locks or hard locks, so a resting item has to pass
        // CanDropBelow() first. An item already under way plans on without it.
        const DropPath straight = !wasIdle || CanDropBelow(item) ? FindPath(item, cell) : DropPath();
        if (isAcceptable(straight))
            return straight;
        for (const Side side : {Side::Left, Side::Right})
            if (CanCrossDrop(item, side)) {
                // FindLastFreeRow() returns the start row even if that cell is taken, so
                // CanCrossDrop() has to approve the cell before.
                const DropPath path = FindPath(item, {cell.X + static_cast<int>(side), cell.Y + 1});
                if (isAcceptable(path))
                    return path;
            }
        // This may be the way back to the middle of its own cell.
        return straight;
    };

    const DropPath path = choose();
    // Without a path the item keeps its state, its old path and its claims.
    if (!path.HasPath())
        return;
    SetPath(item, path);
    if (wasIdle) {
        item.State = ItemState::GoingToDrop;
        item.Inertia = DropConstantValues::Inertia;
        // LockPath() begins below the item's own cell, so a lock left there is no longer needed.
        // While it stood, it would keep other items from planning into the cell.
        _levelMoveData.PathLocks.Unlock(cell, item.Index);
    }
}

// Positive above the middle and negative below it: positions grow upwards, while rows are counted
// downwards.
float DropPlanner::HeightAboveCenter(const ItemMoveData& item) const
{
    return item.Pos.y - _levelPlacementData.GetGridIndexPosition(item.gridIndex).y;
}

bool DropPlanner::WillLeaveGrid(const ItemMoveData& item) const
{
    // A path that ends in the item's own cell only brings it to the middle, so the cell still
    // counts as taken.
    return item.Path.HasPath() && item.Path.Target() != item.gridIndex;
}

DropPath DropPlanner::FindPath(const ItemMoveData& item, const GridIndex& start) const
{
    const GridIndex& own = item.gridIndex;
    const GridIndex last{start.X, FindLastFreeRow(item, start)};
    DropPath path{.First = last};
    // In its own column the item needs one leg however far it falls. Aside it first slides to the
    // start and then falls: from (2, 3) with start (3, 4) and last free row 6 the path is (3, 4),
    // (3, 6).
    if (start.X != own.X && last != start)
        path = {.First = start, .Last = last};

    if (last.Y < own.Y)
        return {};
    // The item is still above the middle of its own cell, so its path leads there first.
    if (HeightAboveCenter(item) > 0)
        path = {.First = own, .Last = path.First};
    // Items don't rise. If nothing below is free for an item that is already below the middle of
    // its cell, the target found is that middle, and the item keeps the path that it has.
    if (_levelPlacementData.GetGridIndexPosition(path.Target()).y > item.Pos.y)
        return item.Path;
    // The target can be a gap, for instance when the item is in one and finds nothing free beyond
    // it. An item under way then heads on through the gap, one without a path stays where it is.
    if (_levelPlacementData.HasWallAt(path.Target()))
        return item.Path.HasPath() ? DropPath{.First = GetTargetBeyondWall(start)} : DropPath();
    return path;
}

int DropPlanner::FindLastFreeRow(const ItemMoveData& item, const GridIndex& start) const
{
    // Remembers the last row that was free while the walk goes on over gaps. With row 3 free, a
    // gap at 4 and row 5 free the result is 5; if row 5 is taken, it is 3.
    int lastFree = start.Y;
    for (GridIndex cell = start; cell.Y < _levelData.Height(); ++cell.Y) {
        if (_levelPlacementData.HasSpawnSeparatorAt(cell))
            break;
        const bool isOpenGap = _levelPlacementData.HasWallAt(cell) &&
                               (_levelData[cell].IsWall() || WillLeaveGrid(_levelMoveData.MoveData[cell]));
        // The item's own cell has to be skipped, because IsFreeFor() would find a resting item in
        // its own way and end the walk at once.
        if (isOpenGap || cell == item.gridIndex)
            continue;
        if (!IsFreeFor(item, cell))
            break;
        lastFree = cell.Y;
    }
    return lastFree;
}

bool DropPlanner::IsFreeFor(const ItemMoveData& item, const GridIndex& cell) const
{
    if (_levelPhantomWallData.IsPathBlocking(cell))
        return false;
    if (_levelData[cell].IsItem() &&
        (_levelData[cell].Has(ItemFeatures::Static) || !WillLeaveGrid(_levelMoveData.MoveData[cell])))
        return false;
    // Of two items that target the cell, the lower one gets it.
    const ItemData& other = _levelTargetData.GetItemTargetingAt(cell);
    // The item's own claim from an earlier plan doesn't block it. An item in row 4 takes a cell
    // over from one in row 2, but a claim from row 4 or below stands.
    return !other.IsItem() || other.Index == item.Index || other.gridIndex.Y < item.gridIndex.Y;
}

GridIndex DropPlanner::GetTargetBeyondWall(const GridIndex& start) const
{
    GridIndex cell = start;
    while (cell.Y + 1 < _levelData.Height()) {
        const GridIndex next = cell.Bottom();
        // Stops short of a cell that already is a target. From row 3, with walls at row 4 and none
        // at row 5, the result is 5, but 4 if row 5 is claimed.
        if (_levelTargetData.GetItemTargetingAt(next).IsItem() || _levelData[next].IsSpawnSeparator())
            return cell;
        cell = next;
        if (!_levelData[cell].IsWall())
            return cell;
    }
    return cell;
}

GridIndex DropPlanner::GetNextFreeBelow(const GridIndex& cell) const
{
    for (GridIndex next = cell.Bottom(); next.Y < _levelData.Height(); ++next.Y) {
        const ItemData& itemData = _levelData[next];
        if (itemData.IsWall())
            continue;
        // An item about to leave makes room only outside a gap, since inside one there is no place
        // to come to rest.
        const bool isFree = itemData.IsNull() || (itemData.IsItem() && !_levelPlacementData.HasWallAt(next) &&
                                                  WillLeaveGrid(_levelMoveData.MoveData[next]));
        // The first cell that isn't a wall decides, and nothing below it is looked at. Callers
        // recognize failure by getting their own cell back.
        return isFree ? next : cell;
    }
    return cell;
}

bool DropPlanner::HasRoomBeyondGap(const GridIndex& cell) const
{
    // A balance of places and takers. A falling item in the gap, then two empty cells above a
    // resting item give -1 + 1 + 1 = 1, so there is room; one claim from aside on those cells
    // makes it 0, and there is none.
    int room = 0;
    for (GridIndex next = cell.Bottom(); next.Y < _levelData.Height(); ++next.Y) {
        const bool isGap = _levelPlacementData.HasWallAt(next);
        const ItemMoveData& there = _levelMoveData.MoveData[next];
        if (_levelData[next].IsSpawnSeparator() || _levelPhantomWallData.IsPathBlocking(next) ||
            (!isGap && !there.IsNull() && there.State != ItemState::Dropping))
            break;
        const ItemData& comingFromAside = _levelTargetData.GetItemTargetingAt(next);
        room += !isGap;
        room -= !there.IsNull();
        // An item of this column below the cell has already been subtracted where it is now, so
        // only claims from other columns are counted here.
        room -= comingFromAside.IsItem() && comingFromAside.gridIndex.X != next.X;
    }
    return room > 0;
}

bool DropPlanner::CanDropBelow(const ItemMoveData& item) const
{
    // Tests just the nearest free cell, which may lie beyond a gap: from row 3 with a wall at row
    // 4 it is row 5. Locks of the item itself don't hold it back.
    const GridIndex below = GetNextFreeBelow(item.gridIndex);
    return below != item.gridIndex && !_levelMoveData.PathLocks.IsLockedOtherThan(below, item.Index) &&
           !_levelHardLockData.IsLockedOtherThan(below, item.Index) &&
           !_levelPhantomWallData.IsPathBlocking(below);
}

bool DropPlanner::CanCrossDrop(const ItemMoveData& item, Side side) const
{
    const int dx = static_cast<int>(side);
    const GridIndex& own = item.gridIndex;
    const GridIndex cell{own.X + dx, own.Y + 1};
    if (!_levelData[own].Has(ItemFeatures::CrossDrop) || !IsOpenForCrossDrop(item, cell))
        return false;
    if (item.State == ItemState::Idle && IsLeftToItemAbove(item, side))
        return false;

    // An item that already slides into this column isn't held up again by others that want the
    // cell. For the rest, a lock on the cell straight beside the item means that something may
    // come down into the target first.
    const bool isOnItsWay = item.State == ItemState::Dropping && item.Path.Target().X == cell.X;
    if (!isOnItsWay &&
        (IsFilledFromAbove(cell) || _levelMoveData.PathLocks.IsLockedOtherThan(cell, item.Index) ||
         _levelMoveData.PathLocks.IsLocked({cell.X, own.Y})))
        return false;

    // A falling item on the other side of the cell may slide left into it, and goes first.
    const auto isFalling = [](ItemState state) {
        return state == ItemState::GoingToDrop || state == ItemState::Dropping;
    };
    // For an item at (2, 3) sliding right into (3, 4) the rival is at (4, 3).
    const ItemData& rival = _levelData[cell.TopRight()];
    if (side == Side::Right && rival.IsItem() && isFalling(rival.State) && !isFalling(item.State))
        return false;

    // Below the middle of its own cell an item can only slide to the side on which it already is.
    const float offset = item.Pos.x - _levelPlacementData.GetGridIndexPosition(own).x;
    // With dx = 1 an offset of 0.2 passes and -0.2 fails; an offset of 0 allows both sides.
    return HeightAboveCenter(item) >= 0 || offset * static_cast<float>(dx) >= 0;
}

bool DropPlanner::IsOpenForCrossDrop(const ItemMoveData& item, const GridIndex& cell) const
{
    // The column aside can be -1 or lie past the last one, so this test comes before the first
    // read of the cell's data.
    if (!_levelPlacementData.IsPlayable(cell))
        return false;
    const ItemMoveData& there = _levelMoveData.MoveData[cell];
    return (there.IsNull() || WillLeaveGrid(there)) &&
           !_levelHardLockData.IsLockedOtherThan(cell, item.Index) &&
           !_levelPhantomWallData.IsPathBlocking(cell);
}

// A resting item further up that could slide to the same side goes first.
bool DropPlanner::IsLeftToItemAbove(const ItemMoveData& item, Side side) const
{
    for (GridIndex cell = item.gridIndex.Top(); cell.Y >= 0; --cell.Y) {
        const ItemData& above = _levelData[cell];
        if (above.IsSpawnSeparator())
            return false;
        // Relies on the order of ItemState: states listed before Dropping count as not yet
        // falling.
        const bool couldSlide = above.IsItem() && !above.Has(ItemFeatures::Static) &&
                                above.Has(ItemFeatures::CrossDrop) &&
                                _levelMoveData.MoveData[cell].State < ItemState::Dropping;
        // For an item at (2, 5) and the right side, one at (2, 3) has precedence if (3, 4) is
        // empty.
        if (couldSlide && _levelData[{cell.X + static_cast<int>(side), cell.Y + 1}].IsNull())
            return true;
    }
    return false;
}

// Whether the next thing above the cell is a spawner or an item that can fall.
bool DropPlanner::IsFilledFromAbove(const GridIndex& cell) const
{
    for (GridIndex above = cell.Top(); above.Y >= 0; --above.Y) {
        const ItemData& itemData = _levelData[above];
        if (itemData.IsSpawnSeparator())
            return true;
        if (itemData.IsItem())
            return !itemData.Has(ItemFeatures::Static);
    }
    // Nothing but walls and empty cells up to the top: the column counts as filled from above.
    return true;
}

void DropPlanner::SetPath(ItemMoveData& item, const DropPath& path)
{
    const DropPath old = item.Path;
    if (old.HasPath()) {
        // The slide has turned into a straight fall.
        if (old.First.X != item.gridIndex.X && path.First.X == item.gridIndex.X &&
            HeightAboveCenter(item) < 0)
            _levelHardLockData.Unlock(old.First, item.Index);
        // An item further down may have taken the target over in the meantime, and its claim must
        // stay.
        if (_levelTargetData.GetItemTargetingAt(old.Target()).Index == item.Index)
            _levelTargetData.SetTarget(old.Target(), ItemData::Null);
        // Must come before item.Path is replaced, from which it reads the cells, and before
        // LockPath(), since both paths can share cells.
        UnlockPath(item);
    }

    item.Path = path;
    if (!path.HasPath())
        return;
    // The claim is entered with the data found at item.gridIndex, so the item has to be registered
    // there already.
    _levelTargetData.SetTarget(path.Target(), _levelData[item.gridIndex]);
    const Vec2 way = _levelPlacementData.GetGridIndexPosition(path.First) - item.Pos;
    // An item exactly at its first point gets a zero direction, because normalizing a zero vector
    // would divide by zero.
    item.Direction = way == Vec2(0) ? way : glm::normalize(way);
    LockPath(item);
}

void DropPlanner::LockPath(const ItemMoveData& item)
{
    // From (2, 3) the path (3, 4), (3, 6) locks rows 4, 5 and 6 of column 3, gaps included.
    const auto lockLeg = [&](const GridIndex& from, const GridIndex& to) {
        // Sliding touches only the cell where it ends.
        for (int y = from.X == to.X ? from.Y + 1 : to.Y; y <= to.Y; ++y)
            _levelMoveData.PathLocks.Lock({to.X, y}, item.Index);
    };
    lockLeg(item.gridIndex, item.Path.First);
    if (item.Path.HasSecondPath())
        lockLeg(item.Path.First, item.Path.Last);
}

void DropPlanner::UnlockPath(const ItemMoveData& item)
{
    // Begins one row earlier than LockPath(), so a straight leg also frees the cell that the item
    // is in. The rows are reckoned from the present item.gridIndex, not from where the path was
    // locked.
    const auto unlockLeg = [&](const GridIndex& from, const GridIndex& to) {
        for (int y = from.X == to.X ? from.Y : to.Y; y <= to.Y; ++y)
            _levelMoveData.PathLocks.Unlock({to.X, y}, item.Index);
    };
    unlockLeg(item.gridIndex, item.Path.First);
    if (item.Path.HasSecondPath())
        unlockLeg(item.Path.First, item.Path.Last);
}

void DropPlanner::ReleaseLocks(const ItemMoveData& item)
{
    // Goes by the item's index and not by its path, so locks are found wherever they are. The path
    // itself stays set, and WillLeaveGrid() answers as before until it is replaced.
    _levelMoveData.PathLocks.UnlockGridsThatAreLockedBy(item.Index);
    _levelHardLockData.UnlockGridsThatAreLockedBy(item.Index);
    if (item.Path.HasPath() && _levelTargetData.GetItemTargetingAt(item.Path.Target()).Index == item.Index)
        _levelTargetData.SetTarget(item.Path.Target(), ItemData::Null);
}

} // namespace game
