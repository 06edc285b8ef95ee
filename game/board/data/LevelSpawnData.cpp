#include "board/data/LevelSpawnData.h"

#include "board/data/LevelParseData.h"
#include "board/data/LevelPlacementData.h"

#include <algorithm>

namespace game {

void LevelSpawnData::Initialize(const LevelParseData& level)
{
    for (int x = 0; x < level.Width; ++x) {
        const int top = _levelPlacementData.GetTopWallCount(x);
        if (top == level.Height)
            continue;
        AddSpawner(level, {x, top});
        for (int y = top; y < level.Height; ++y)
            if (_levelPlacementData.HasSpawnSeparatorAt({x, y}))
                AddSpawner(level, {x, y + 1});
    }
    NewlySpawnedItems.assign(_spawners.size(), ItemData::Null);
    _queues.clear();
    for (const auto& items : level.SpawnQueues)
        _queues.push_back({
            .Items = {items.begin(), items.end()}
        });
}

void LevelSpawnData::AddSpawner(const LevelParseData& level, const GridIndex& controlGrid)
{
    SpawnerData spawner{.SpawnPosition = _levelPlacementData.GetGridIndexPosition(controlGrid.Top()),
                        .ControlGrid = controlGrid};
    const auto add = [&](auto isFeeding) {
        for (const SpawnGroup& group : level.SpawnGroups)
            if (isFeeding(group))
                spawner.TargetGroupIds.push_back(group.GroupId);
    };
    add([&](const SpawnGroup& group) { return std::ranges::count(group.TargetCells, controlGrid) > 0; });
    if (spawner.TargetGroupIds.empty())
        add([](const SpawnGroup& group) { return group.TargetCells.empty(); });
    _spawners.push_back(std::move(spawner));
}

std::optional<SpawnItem> LevelSpawnData::TakeNextQueueItem(int x)
{
    Queue& queue = _queues[static_cast<std::size_t>(x)];
    if (queue.Items.empty())
        return std::nullopt;
    const SpawnItem next = queue.Items.front();
    queue.Items.pop_front();
    if (queue.IsRepeated)
        queue.Items.push_back(next);
    return next;
}

} // namespace game
