#pragma once

#include "board/data/LevelData.h"
#include "board/data/SpawnAttributes.h"
#include "board/level/LevelSignals.h"
#include "board/transactions/PopSource.h"
#include "engine/Task.h"

#include <span>

namespace game {

class BoardMask;
class BoardShape;
class EffectsManager;
class EnhancedManager;
class GameLoop;
class IGoalPanel;
class ItemHiderManager;
class ItemPool;
class LastPlayedLevelData;
class ItemSpawnerSystem;
class LevelGoalManager;
class LevelInputSystem;
class LevelPhantomWallData;
class LevelPlacementData;
class LevelSameTransactionCheckData;
class LevelSettleInfoSystem;
class LevelSpawnData;
class LevelStatusData;
class MeritocracyData;
class SpreadingItemController;
class TileableItemVisualManager;
class TransactionManager;
struct LevelTry;

enum class PopCallback { Skipped, Forced };

// The level that is being played. Every hit on an item goes through one of the functions that begin with Pop,
// and only this class removes, replaces and exchanges what stands in a cell.
class Level {
public:
    // Fills the board. The data has to outlive the level.
    Task<> Load(const LevelParseData& level, LevelTry levelTry);
    void Start();

    // While the game is deactivated nothing falls, matches or spawns, so that an action can move items by
    // itself. Afterwards the board settles anew.
    void ActivateGame();
    void DeactivateGame();

    // Whether the player may move: the level runs, and a move is left that no running swap may take.
    bool IsValidInputState() const;
    // Spends a move.
    void OnMoveSuccessful();

    // Hits the item in exactly this cell and layer. The item pops if it has no health left.
    void Pop(const GridIndex& cell, const PopSource& popSource);
    // Hits the topmost item of the cell, as a hammer does.
    void PopFirstAvailable(const GridIndex& cell, const PopSource& popSource);
    // Hits whatever lies on the cell's item until the item lies free, or nothing gives way any more.
    void PopAllMatchBlockers(const GridIndex& cell, const PopSource& popSource);
    // Hits the topmost item that a special item can hit. If that is a special item, too, what lies under it
    // is hit as well. The callback gets the item's record from before the pop.
    void PopBySpecialItem(const GridIndex& cell, const PopSource& popSource,
                          const std::function<void(const ItemData&)>& onItemPopped = {},
                          const PopPredicate& filter = {});
    // Hits what a match hits around its cells.
    void PopNearbyGrids(std::span<const GridIndex> cells, const PopSource& popSource,
                        const PopPredicate& filter);

    // The same for obstacles beside a cell that hide the board.
    bool HasNearbyHiddenGrid(const GridIndex& cell, const PopPredicate& filter) const;
    void PopNearbyHiddenGrids(const GridIndex& cell, const PopSource& popSource, const PopPredicate& filter);

    // Whether the pop of such an item still counts for a goal.
    bool ShouldCollect(const ItemData& itemData) const;
    // Counts the item for its goal. The last item of the last goal wins the level.
    void CollectGoalItem(const ItemData& itemData);
    // Tells everybody that an item has arrived at its goal.
    void OnItemCollected(int goalId, GoalHit goalHit);

    // Empties the cell; the item stays in use.
    void RemoveItemData(const GridIndex& cell, PopCallback popCallback = PopCallback::Skipped);
    // Removes the whole item, however many cells it covers.
    void RemoveItemDataAndDespawn(const ItemData& itemData, PopCallback popCallback = PopCallback::Skipped);
    // Puts a new item in the place of another one. Answers the record of the new one.
    ItemData ReplaceItem(const ItemData& itemData, int newItemId, SpawnSource spawnSource);
    // The same, but if the old item counts for a goal, it flies there.
    ItemData SwapItemAtGridIndex(const GridIndex& cell, int itemId, const PopSource& popSource,
                                 SpawnSource spawnSource);
    void Despawn(Item& item);

private:
    Task<> ShowGoalCompleted(ItemData itemData);
    void BroadcastPopToLayers(const ItemData& itemData, const PopSource& popSource);

    BoardMask& _boardMask = inject;
    BoardShape& _boardShape = inject;
    EffectsManager& _effectsManager = inject;
    EnhancedManager& _enhancedManager = inject;
    GameLoop& _gameLoop = inject;
    IGoalPanel& _goalPanel = inject;
    ItemHiderManager& _itemHiderManager = inject;
    ItemPool& _itemPool = inject;
    ItemSpawnerSystem& _itemSpawnerSystem = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelData& _levelData = inject;
    LevelGoalManager& _levelGoalManager = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    LevelSameTransactionCheckData& _levelSameTransactionCheckData = inject;
    LevelSettleInfoSystem& _levelSettleInfoSystem = inject;
    LevelSpawnData& _levelSpawnData = inject;
    LevelStatusData& _levelStatus = inject;
    MeritocracyData& _meritocracyData = inject;
    SpreadingItemController& _spreadingItemController = inject;
    TileableItemVisualManager& _tileableItemVisualManager = inject;
    TransactionManager& _tm = inject;
    SignalBus& _bus = inject;
};

} // namespace game
