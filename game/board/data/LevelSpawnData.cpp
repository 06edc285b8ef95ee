/*
 * Builds the spawners and the item queues of the columns from the parsed level, then hands out the
 * queued items one by one. Initialize takes positions from LevelPlacementData, which therefore has
 * to be initialized before.
 */
#include "board/data/LevelSpawnData.h"

#include "board/data/LevelParseData.h"
#include "board/data/LevelPlacementData.h"

namespace game {

void LevelSpawnData::Initialize(const LevelParseData& level)
{
    _spawners.clear();
    for (const GridIndex& cell : level.FindSpawnerCells()) {
        SpawnerData& spawner =
            _spawners.emplace_back(_levelPlacementData.GetGridIndexPosition(cell.Top()), cell);
        for (const SpawnGroup* const group : level.FindGroupsOf(cell))
            spawner.TargetGroupIds.push_back(group->GroupId);
    }
    // Shares its indices with _spawners, so both need the same size.
    NewlySpawnedItems.assign(_spawners.size(), ItemData::Null);
    _queues.clear();
    for (const auto& items : level.SpawnQueues)
        _queues.push_back({
            .Items = {items.begin(), items.end()}
        });
}

std::optional<SpawnItem> LevelSpawnData::TakeNextQueueItem(int x)
{
    Queue& queue = _queues[static_cast<std::size_t>(x)];
    if (queue.Items.empty())
        return std::nullopt;
    const SpawnItem next = queue.Items.front();
    queue.Items.pop_front();
    // A repeated queue keeps its length: R, Y becomes Y, R.
    if (queue.IsRepeated)
        queue.Items.push_back(next);
    return next;
}

} // namespace game
