/*
 * Moves new items from their spawners down to the control cell, the first board cell below each
 * spawner. SyncWithSpawners picks up new items, Move advances them step by step, and EnterGrid
 * hands an item over to the board once its position lies in the control cell. Each waiting item
 * has two records under the spawner's index, one in the spawn data and one in the move data, and
 * their states have to agree. TellArrivals comes last in a step and announces what has arrived.
 */
#include "mechanics/DropEntrance.h"

#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelSpawnData.h"
#include "board/data/LevelTargetData.h"
#include "board/transactions/ItemEnteredGridTransaction.h"
#include "board/transactions/ItemEventTransaction.h"
#include "board/transactions/LevelHardLockData.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionManager.h"
#include "engine/scene/Transform.h"
#include "mechanics/LevelMoveData.h"

#include <algorithm>
#include <utility>

namespace game {

void DropEntrance::Initialize()
{
    // All lists have one entry for each spawner and share its index, so Initialize has to run
    // after the spawners are known and again when their number changes.
    const std::size_t count = _levelSpawnData.Spawners().size();
    _levelMoveData.SpawnerMoveData.assign(count, {});
    _enteredItems.assign(count, nullptr);
    _enteredBoard.assign(count, {});
    _fullyVisible.assign(count, {});
}

void DropEntrance::SyncWithSpawners()
{
    for (std::size_t i = 0; i < _levelSpawnData.Spawners().size(); ++i) {
        const ItemData& itemData = _levelSpawnData.NewlySpawnedItems[i];
        ItemMoveData& item = _levelMoveData.SpawnerMoveData[i];
        // The same item as before keeps the speed and position it has gained; only a different one
        // gets a fresh record.
        if (item.Index == itemData.Index)
            continue;
        item = ItemMoveData::Of(itemData);
        // Follows a falling item at its speed, so that no gap opens between them.
        const ItemMoveData& below = _levelMoveData.MoveData[_levelSpawnData.Spawners()[i].ControlGrid];
        if (below.State == ItemState::Dropping)
            item.Speed = below.Speed;
    }
}

void DropEntrance::Move(Seconds step)
{
    for (std::size_t i = 0; i < _levelSpawnData.Spawners().size(); ++i)
        if (!_levelMoveData.SpawnerMoveData[i].IsNull())
            Move(i, step);
}

void DropEntrance::Move(std::size_t spawner, Seconds step)
{
    const GridIndex& controlGrid = _levelSpawnData.Spawners()[spawner].ControlGrid;
    ItemMoveData& item = _levelMoveData.SpawnerMoveData[spawner];
    const float speed = item.GetNextSpeed(step);
    // Heights grow upwards, so falling subtracts. At speed 6 a step of 1/60 s moves the item down
    // by 0.1.
    const Vec2 next = item.Pos - Vec2(0, speed * step.count());
    const StopReason reason = FindStopReason(item, controlGrid, next);

    // Above an item at rest the new one rests, too, and gives up its claim to the cell.
    const ItemState below = _levelMoveData.MoveData[controlGrid].State;
    const bool isResting = reason == StopReason::AnotherItem && below == ItemState::Idle;
    // Settled anew in each step, since the item below may have come to rest or moved on since the
    // last one.
    Claim(spawner, isResting ? Claiming::Off : Claiming::On);

    if (reason == StopReason::None) {
        GoOn(spawner, next, speed);
        return;
    }
    // Behind a falling item it keeps its state and its speed.
    const bool isFollowing = reason == StopReason::AnotherItem && below == ItemState::Dropping;
    // Counts the waiting time down and stops at zero: with 0.01 s left, a step of 1/60 s leaves 0,
    // not a negative rest.
    if (reason == StopReason::Inertia)
        item.Inertia = std::max(item.Inertia - step, Seconds(0));
    else if (!isFollowing)
        item.ResetSpeed();
    if (!isFollowing)
        item.State = isResting ? ItemState::Idle : ItemState::GoingToDrop;
    // Keeps the spawn data in line with the move data, whichever way the item was stopped.
    _levelSpawnData.NewlySpawnedItems[spawner].State = item.State;
}

// With Claiming::On, only the spawner's item may move into the control cell.
void DropEntrance::Claim(std::size_t spawner, Claiming claiming)
{
    const GridIndex& controlGrid = _levelSpawnData.Spawners()[spawner].ControlGrid;
    const ItemData& itemData = _levelSpawnData.NewlySpawnedItems[spawner];
    if (claiming == Claiming::On) {
        _levelHardLockData.Lock(controlGrid, itemData.Index);
        _levelTargetData.SetTarget(controlGrid, itemData);
    } else {
        _levelHardLockData.Unlock(controlGrid, itemData.Index);
        // The target may have passed to another item by now, and that one must keep it.
        if (_levelTargetData.GetItemTargetingAt(controlGrid) == itemData)
            _levelTargetData.SetTarget(controlGrid, ItemData::Null);
    }
}

// The order decides where several reasons hold: a phantom wall comes before an item, and an item
// before inertia.
StopReason DropEntrance::FindStopReason(const ItemMoveData& item, const GridIndex& controlGrid,
                                        Vec2 next) const
{
    const ItemMoveData& below = _levelMoveData.MoveData[controlGrid];
    // Below the middle of the cell above the control cell, the item has already set out. A phantom
    // wall no longer holds it then, as long as the control cell is empty.
    const bool isOnItsWay = item.Pos.y < _levelPlacementData.GetGridIndexPosition(controlGrid.Top()).y;
    if (_levelPhantomWallData.IsInAnyPhantomWall(controlGrid) && !(isOnItsWay && below.IsNull()))
        return StopReason::PhantomWall;
    // Items keep one cell of distance. With the lower one at height 5, a next height of 5.9 stops
    // the item and 6.1 doesn't.
    if (!below.IsNull() && next.y - below.Pos.y <= 1)
        return StopReason::AnotherItem;
    return item.Inertia > Seconds(0) ? StopReason::Inertia : StopReason::None;
}

void DropEntrance::GoOn(std::size_t spawner, Vec2 next, float speed)
{
    const GridIndex& controlGrid = _levelSpawnData.Spawners()[spawner].ControlGrid;
    ItemMoveData& item = _levelMoveData.SpawnerMoveData[spawner];
    ItemData& itemData = _levelSpawnData.NewlySpawnedItems[spawner];
    Item& spawned = *itemData.item;
    // Only the change into Dropping is announced, not each further step of the same fall.
    if (item.State != ItemState::Dropping) {
        item.IsToldToFall = true;
        TellAfterGameLoop(_tm, spawned, &Item::OnDropStarted);
    }
    const float controlHeight = _levelPlacementData.GetGridIndexPosition(controlGrid).y;
    // Within one cell above the middle of the control cell the item counts as on the board. The
    // handle is exchanged only once that height is reached, and it limits the event to one for
    // each item.
    if (next.y <= controlHeight + 1 &&
        std::exchange(_enteredBoard[spawner], ItemHandle(spawned)) != ItemHandle(spawned))
        TellAfterGameLoop(_tm, spawned, &Item::OnEnteredBoard);

    itemData.State = item.State = ItemState::Dropping;
    itemData.Pos = item.Pos = next;
    item.Speed = speed;
    spawned.transform().SetPosition(Vec3(next, 0));
    if (_levelPlacementData.GetGridIndexAtPosition(next) == controlGrid)
        EnterGrid(spawner);
}

// Hands the item over from the spawner to the board. The claim has to go first, because Claim
// still reads the item from the spawner's slot, which is emptied right after.
void DropEntrance::EnterGrid(std::size_t spawner)
{
    const GridIndex& controlGrid = _levelSpawnData.Spawners()[spawner].ControlGrid;
    Claim(spawner, Claiming::Off);
    const ItemData itemData = std::exchange(_levelSpawnData.NewlySpawnedItems[spawner], ItemData::Null);
    _levelData.SetItem(controlGrid, itemData);
    ItemMoveData& item = _levelMoveData.MoveData[controlGrid];
    item = std::exchange(_levelMoveData.SpawnerMoveData[spawner], {});
    // Set after the whole record has been copied over, which would otherwise overwrite it.
    item.gridIndex = controlGrid;

    _enteredItems[spawner] = itemData.item;
    _hasEntered = true;
}

void DropEntrance::TellArrivals()
{
    for (std::size_t i = 0; i < _levelSpawnData.Spawners().size(); ++i)
        TellFullyVisible(i);
    // Clears the flag while reading it, so a step without arrivals sends nothing.
    if (!std::exchange(_hasEntered, false))
        return;
    // One transaction for all spawners; the entries of those without an arrival are null.
    _tm.AddPostGameLoopTransaction(
        _tm.CreateTransaction<ItemEnteredGridTransaction>().SetData(_enteredItems));
    std::ranges::fill(_enteredItems, nullptr);
}

void DropEntrance::TellFullyVisible(std::size_t spawner)
{
    const GridIndex& controlGrid = _levelSpawnData.Spawners()[spawner].ControlGrid;
    const ItemData& itemData = _levelData[controlGrid];
    // An item above the middle of its cell still sticks out at the top, so it has to wait. Exactly
    // at the middle it counts as visible.
    if (!itemData.IsItem() || itemData.item->IsFullyVisible() ||
        itemData.Pos.y > _levelPlacementData.GetGridIndexPosition(controlGrid).y)
        return;
    const ItemHandle item(*itemData.item);
    // The item hears of it only after the game loop, and until then the remembered handle keeps
    // further steps from telling it again.
    if (std::exchange(_fullyVisible[spawner], item) != item)
        TellAfterGameLoop(_tm, *itemData.item, &Item::OnBecameFullyVisible);
}

} // namespace game
