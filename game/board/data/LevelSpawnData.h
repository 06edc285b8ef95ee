#pragma once

#include "board/data/SpawnAttributes.h"
#include "board/items/ItemData.h"
#include "engine/container/Inject.h"

#include <deque>
#include <optional>
#include <vector>

namespace game {

class LevelPlacementData;
struct LevelParseData;

// A place where items enter the board: above the top of a column or below a separator.
struct SpawnerData {
    // One cell above the control cell.
    Vec2 SpawnPosition;
    // The first cell that it fills.
    GridIndex ControlGrid;
    // The spawn groups from which it draws.
    std::vector<int> TargetGroupIds;
};

// Where items enter the board, and the queues from which each column gets its first items.
class LevelSpawnData {
public:
    void Initialize(const LevelParseData& level);

    // Column by column, from top to bottom.
    const std::vector<SpawnerData>& Spawners() const { return _spawners; }

    // For each spawner, the item that it has made but that hasn't entered the board yet, or Null.
    std::vector<ItemData> NewlySpawnedItems;

    // Takes the next item from the column's queue. Nothing if it is empty: then spawners draw from their
    // groups.
    std::optional<SpawnItem> TakeNextQueueItem(int x);
    bool HasQueueAt(int x) const { return !_queues[static_cast<std::size_t>(x)].Items.empty(); }
    // From now on each item taken from the column's queue is appended to it again.
    void RepeatQueue(int x) { _queues[static_cast<std::size_t>(x)].IsRepeated = true; }

private:
    struct Queue {
        std::deque<SpawnItem> Items;
        bool IsRepeated = false;
    };

    LevelPlacementData& _levelPlacementData = inject;

    std::vector<SpawnerData> _spawners;
    std::vector<Queue> _queues;
};

} // namespace game
