#pragma once

#include "board/items/ItemData.h"
#include "board/items/ItemHandle.h"
#include "board/transactions/StopReason.h"
#include "engine/container/Inject.h"

#include <vector>

namespace game {

class LevelData;
class LevelHardLockData;
class LevelPhantomWallData;
class LevelPlacementData;
class LevelSpawnData;
class LevelTargetData;
class TransactionManager;
struct ItemMoveData;
struct LevelMoveData;

// Lets the items that spawners have made fall into the board.
class DropEntrance {
public:
    void Initialize();

    void SyncWithSpawners();
    void Move(Seconds step);
    // Announces the items that have entered their control cell or become fully visible. Call it when all
    // items have moved.
    void TellArrivals();

private:
    enum class Claiming { Off, On };

    void Move(std::size_t spawner, Seconds step);
    void Claim(std::size_t spawner, Claiming claiming);
    StopReason FindStopReason(const ItemMoveData& item, const GridIndex& controlGrid, Vec2 next) const;
    void GoOn(std::size_t spawner, Vec2 next, float speed);
    void EnterGrid(std::size_t spawner);
    void TellFullyVisible(std::size_t spawner);

    LevelData& _levelData = inject;
    LevelHardLockData& _levelHardLockData = inject;
    LevelMoveData& _levelMoveData = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    LevelSpawnData& _levelSpawnData = inject;
    LevelTargetData& _levelTargetData = inject;
    TransactionManager& _tm = inject;

    // For each spawner: the item that has entered the control cell in this step, and the items that
    // were told OnEnteredBoard and OnBecameFullyVisible last.
    std::vector<Item*> _enteredItems;
    std::vector<ItemHandle> _enteredBoard;
    std::vector<ItemHandle> _fullyVisible;
    bool _hasEntered = false;
};

} // namespace game
