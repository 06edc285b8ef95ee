/*
 * Moves the items in small steps whose number doesn't depend on how the time is cut into frames.
 * Each step first takes over what has changed on the board, then moves items along their paths,
 * plans where they go next and writes the outcome back. LevelMoveData holds the working state
 * between steps, and LevelData is what the rest of the game sees.
 */
#include "mechanics/ItemMoveSystem.h"

#include "board/data/LevelData.h"
#include "board/data/LevelTargetData.h"
#include "board/items/Item.h"
#include "engine/Time.h"
#include "engine/scene/Transform.h"
#include "mechanics/DropEntrance.h"
#include "mechanics/DropMover.h"
#include "mechanics/DropPlanner.h"
#include "mechanics/LevelMoveData.h"

namespace game {

namespace {

// In real time: the time scale changes the length of the steps, not their number.
constexpr float stepsPerSecond = 180;

// Whether a swap, a pop or a merge moves the item now.
bool IsTaken(ItemState state)
{
    // Relies on the order of the enum: the states from Swapping on have to be those in which
    // something else moves the item.
    return state >= ItemState::Swapping;
}

} // namespace

Task<> ItemMoveSystem::Initialize(const LevelParseData&)
{
    _entrance.Initialize();
    co_return;
}

template <class Visit> void ItemMoveSystem::ForEachCell(Visit visit)
{
    // From the bottom row up, so that lower items are moved and planned before those above them.
    for (int y = _levelData.Height() - 1; y >= 0; --y)
        for (int x = 0; x < _levelData.Width(); ++x)
            visit(GridIndex{x, y});
}

void ItemMoveSystem::OnLoop()
{
    const Seconds step(Time::Scale() / stepsPerSecond);
    // What is left over waits for the next frame: at normal speed, 0.02 s gives 3 steps and leaves
    // about 0.003 s.
    for (_remainingTime += Time::Delta(); _remainingTime >= step; _remainingTime -= step)
        Step(step);

    ForEachCell([this](const GridIndex& cell) {
        const ItemData& itemData = _levelData[cell];
        if (itemData.IsItem() && !IsTaken(itemData.State) && !itemData.Has(ItemFeatures::Static))
            itemData.item->transform().SetPosition(Vec3(itemData.Pos, 0));
    });
}

void ItemMoveSystem::Step(Seconds step)
{
    ForEachCell([this](const GridIndex& cell) { SyncWithBoard(cell); });
    _entrance.SyncWithSpawners();

    ForEachCell([&](const GridIndex& cell) {
        ItemMoveData& item = _levelMoveData.MoveData[cell];
        if (!item.IsNull() && !item.IsPopped() && item.Path.HasPath())
            _mover.Move(item, step);
    });
    _entrance.Move(step);

    ForEachCell([this](const GridIndex& cell) {
        const ItemMoveData& item = _levelMoveData.MoveData[cell];
        if (!item.IsNull() && !IsTaken(item.State) && !_levelData[cell].Has(ItemFeatures::Static))
            _planner.Plan(cell);
    });
    ForEachCell([this](const GridIndex& cell) { WriteBack(cell); });
    _entrance.TellArrivals();
}

void ItemMoveSystem::SyncWithBoard(const GridIndex& cell)
{
    const ItemData& itemData = _levelData[cell];
    ItemMoveData& item = _levelMoveData.MoveData[cell];
    // The same item keeps its speed and path and takes over only the state. Another index means
    // that the cell has a new occupant, so the old one's locks are released, unless it was
    // swapping, and the record starts afresh.
    if (item.Index == itemData.Index) {
        item.State = itemData.State;
    } else {
        if (!item.IsNull() && item.State != ItemState::Swapping)
            _planner.ReleaseLocks(item);
        item = ItemMoveData::Of(itemData);
    }
    if (IsTaken(item.State))
        _planner.SetPath(item, {});
}

void ItemMoveSystem::WriteBack(const GridIndex& cell)
{
    ItemData& itemData = _levelData.GetRef(cell);
    // Position and state of a taken or Static item belong to others and mustn't be overwritten.
    if (!itemData.IsItem() || IsTaken(itemData.State) || itemData.Has(ItemFeatures::Static))
        return;
    const ItemMoveData& item = _levelMoveData.MoveData[cell];
    itemData.State = item.State;
    itemData.Pos = item.Pos;
    if (item.Path.HasPath())
        _levelTargetData.SetTarget(item.Path.Target(), itemData);
}

} // namespace game
