#pragma once

#include "board/data/LevelData.h"
#include "board/data/SpawnAttributes.h"
#include "board/level/LevelSignals.h"
#include "board/transactions/PopSource.h"
#include "engine/tasks/Task.h"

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

// Whether an item that is removed without a pop still gets OnPopped().
enum class PopCallback { Skipped, Forced };

// The level that is being played. Every hit on an item goes through one of the functions that begin with Pop,
// and items leave the board only through this class.
class Level {
public:
    // Fills the board. The data has to outlive the level.
    Task<> Load(const LevelParseData& level, LevelTry levelTry);
    void Start();

    // While the game is deactivated nothing falls, matches or spawns, so that a transaction can move items
    // itself. Afterwards the board settles anew.
    void ActivateGame();
    void DeactivateGame();

    // Whether the player may move: the level runs, and a move is left that no running swap may take.
    bool IsValidInputState() const;
    // Spends a move and fires MoveSpentSignal.
    void OnMoveSuccessful();

    // Hits the item in exactly this cell and layer. The item pops if it has no health left.
    void Pop(const GridIndex& cell, const PopSource& popSource);
    // Hits the topmost item of the cell, as a hammer does.
    void PopFirstAvailable(const GridIndex& cell, const PopSource& popSource);
    // Hits the match blockers on the cell's item until none is left or a hit has no effect.
    void PopAllMatchBlockers(const GridIndex& cell, const PopSource& popSource);
    // Hits the topmost item that a special item can hit. If that is a special item, too, what lies under it
    // is hit as well. The callback gets the item's record from before the pop.
    void PopBySpecialItem(const GridIndex& cell, const PopSource& popSource,
                          const std::function<void(const ItemData&)>& onItemPopped = {},
                          const PopPredicate& filter = {});
    // Hits the neighbours of the cells, as a match does: each item once or, if it is BreakableNonDistinct,
    // once for each of the cells that touch it.
    void PopNearbyGrids(std::span<const GridIndex> cells, const PopSource& popSource,
                        const PopPredicate& filter);

    // Whether an obstacle that hides the board (IBoardHiderItem) and that the filter accepts lies beside the
    // cell.
    bool HasNearbyHiddenGrid(const GridIndex& cell, const PopPredicate& filter) const;
    // Hits all such obstacles beside the cell.
    void PopNearbyHiddenGrids(const GridIndex& cell, const PopSource& popSource, const PopPredicate& filter);

    // Whether the pop of such an item still counts for a goal.
    bool ShouldCollect(const ItemData& itemData) const;
    // Counts the item for its goal. The last item of the last goal wins the level.
    void CollectGoalItem(const ItemData& itemData);
    // Lets the goal panel tick off the item's goal, unless that has been done. CollectGoalItem does so when
    // it counts the last item.
    void TickOffGoal(const ItemData& itemData);
    // Lets the goal panel count the item. Call it after CollectGoalItem, when the item has arrived there.
    void OnItemCollected(int goalId, GoalHit goalHit);

    // Empties the cell; the item stays in use.
    void RemoveItemData(const GridIndex& cell, PopCallback popCallback = PopCallback::Skipped);
    // Removes the whole item, however many cells it covers.
    void RemoveItemDataAndDespawn(const ItemData& itemData, PopCallback popCallback = PopCallback::Skipped);
    // Puts a new item in the place of another one. Returns the record of the new one.
    ItemData ReplaceItem(const ItemData& itemData, int newItemId, SpawnSource spawnSource);
    // Like ReplaceItem, but collects the old item if a goal still needs it.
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
