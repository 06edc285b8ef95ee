#pragma once

#include "board/data/SpawnAttributes.h"
#include "board/items/ItemData.h"
#include "board/transactions/GameLoopSystem.h"
#include "engine/container/Inject.h"

namespace game {

class InitialBoard;
class ItemPool;
class LastPlayedLevelData;
class LevelData;
class LevelPhantomWallData;
class LevelPlacementData;
class LevelSpawnData;
class SpawnLottery;
class TransactionManager;
struct LevelMoveData;
struct SpawnerData;

// Brings items to the board: the first ones, those that refill it from above, and those that others put into
// a cell.
class ItemSpawnerSystem : public GameLoopSystem {
public:
    Task<> Initialize(const LevelParseData& level) override;
    void OnLoop() override;

    // Overwrites the content of the cell, so empty it before.
    ItemData SpawnTo(int itemId, const GridIndex& cell, SpawnSource spawnSource,
                     const SpawnAttributes& attributes = {});

private:
    bool IsSpawnable(const GridIndex& controlGrid) const;
    ItemData SpawnFrom(const SpawnerData& spawner);
    ItemData Spawn(const SpawnItem& item);
    void Tell(const ItemData& itemData, const GridIndex& cell, SpawnSource spawnSource);

    InitialBoard& _initialBoard = inject;
    ItemPool& _itemPool = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelData& _levelData = inject;
    LevelMoveData& _levelMoveData = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    LevelSpawnData& _levelSpawnData = inject;
    SpawnLottery& _lottery = inject;
    TransactionManager& _tm = inject;
    SignalBus& _bus = inject;

    const LevelParseData* _level = nullptr;
};

} // namespace game
