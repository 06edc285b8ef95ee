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

// The level that is being played. Every hit goes through Pop, and what stands in a cell is removed, replaced
// and exchanged only here.
class Level {
public:
    // Fills the board. The data has to outlive the level.
    Task<> Load(const LevelParseData& level, LevelTry levelTry);
    void Start();

    // For those who move items themselves: nothing else moves meanwhile, and the board settles anew.
    void ActivateGame();
    void DeactivateGame();

    // Playing, with a move left that no running swap may take.
    bool IsValidInputState() const;
    // Spends a move.
    void OnMoveSuccessful();

    // Hits what lies in exactly that cell and layer, and pops it if nothing of it is left.
    void Pop(const GridIndex& cell, const PopSource& popSource);
    // Whatever lies on top, as a hammer does.
    void PopFirstAvailable(const GridIndex& cell, const PopSource& popSource);
    // Until the item of the cell lies free, or nothing gives way any more.
    void PopAllMatchBlockers(const GridIndex& cell, const PopSource& popSource);
    // What lies on top for a special item, and after another special item also what is under that. The
    // callback gets the record from before the pop.
    void PopBySpecialItem(const GridIndex& cell, const PopSource& popSource,
                          const std::function<void(const ItemData&)>& onItemPopped = {},
                          const PopPredicate& filter = {});
    // What a match hits around its cells.
    void PopNearbyGrids(std::span<const GridIndex> cells, const PopSource& popSource,
                        const PopPredicate& filter);

    // The same for what hides the board beside a cell.
    bool HasNearbyHiddenGrid(const GridIndex& cell, const PopPredicate& filter) const;
    void PopNearbyHiddenGrids(const GridIndex& cell, const PopSource& popSource, const PopPredicate& filter);

    // Whether the pop of such an item still counts for a goal.
    bool ShouldCollect(const ItemData& itemData) const;
    // Counts the item; the last one of the last goal wins the level.
    void CollectGoalItem(const ItemData& itemData);
    // Tells that it has arrived at its goal.
    void OnItemCollected(int goalId, GoalHit goalHit);

    // Empties the cell; the item stays in use.
    void RemoveItemData(const GridIndex& cell, PopCallback popCallback = PopCallback::Skipped);
    // The whole item, however many cells it covers.
    void RemoveItemDataAndDespawn(const ItemData& itemData, PopCallback popCallback = PopCallback::Skipped);
    // Puts another item in its place and answers that one's record.
    ItemData ReplaceItem(const ItemData& itemData, int newItemId, SpawnSource spawnSource);
    // The same for an item that may count for a goal: then it flies there.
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
