/*
 * Drives a level from loading to victory by passing each event on to the systems that handle it.
 * Load() prepares the data before the board and what depends on it, and Start() then opens the
 * game to play. A successful move is charged and announced. A collected item is counted for its
 * goal at once, which may complete the goal and win the level, while its arrival at the goal panel
 * is reported separately through OnItemCollected().
 */
#include "board/level/Level.h"

#include "board/data/LevelParseData.h"
#include "board/data/LevelPlacementData.h"
#include "board/data/LevelSpawnData.h"
#include "board/effects/EffectsManager.h"
#include "board/items/Item.h"
#include "board/level/BoardMask.h"
#include "board/level/BoardShape.h"
#include "board/level/IGoalPanel.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelGoalManager.h"
#include "board/level/LevelInputSystem.h"
#include "board/level/LevelTry.h"
#include "board/level/MeritocracyData.h"
#include "board/transactions/GameLoop.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/LevelSettleInfoSystem.h"
#include "board/transactions/TransactionManager.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "mechanics/ItemHiderManager.h"
#include "mechanics/SpreadingItemController.h"
#include "obstacles/tileable/TileableItemVisualManager.h"
#include "specials/enhanced/EnhancedManager.h"

namespace game {

Task<> Level::Load(const LevelParseData& level, LevelTry levelTry)
{
    // Must come before the lines that fill in this try, because it sets the multiplier and the
    // goals back to their defaults.
    _lastPlayedLevelData.Clear();
    _lastPlayedLevelData.CurrentBetMultiplier = levelTry.BetMultiplier;
    _lastPlayedLevelData.LevelName = level.LevelName;
    _meritocracyData.Initialize(level, levelTry);
    _levelData.Initialize(level);
    _levelStatus.Initialize(level, levelTry);
    _levelPlacementData.Initialize(level);
    _levelSpawnData.Initialize(level);
    _levelPhantomWallData.Initialize(level.Width, level.Height);
    _levelGoalManager.Initialize(level.Goals);
    _lastPlayedLevelData.Goals = level.Goals;
    // Reads which cells are playable, so the placement data has to be ready.
    _boardMask.Initialize();
    _enhancedManager.Load(level, levelTry);
    _tm.Initialize();
    // The steps after this wait until the game loop is set up. BoardShape, for one, looks for
    // obstacles among the placed items and would find none on an empty board.
    co_await _gameLoop.Initialize(level);
    _spreadingItemController.Initialize();
    _itemHiderManager.Initialize();
    _boardShape.Initialize();
    _tileableItemVisualManager.GenerateVisuals();
    _effectsManager.Load(level);
}

void Level::Start()
{
    _levelStatus.SetState(LevelState::Playing);
    ActivateGame();
    _levelInputSystem.Activate();
}

void Level::ActivateGame()
{
    _gameLoop.Activate();
}

void Level::DeactivateGame()
{
    _gameLoop.Deactivate();
    // While the game loop rests, the input system doesn't notice that a finger is lifted.
    _levelInputSystem.ForgetTouch();
    // Comes after the loop has stopped, so that it reacts to a board that is already at rest.
    _levelSettleInfoSystem.OnGameLoopDeactivated();
}

bool Level::IsValidInputState() const
{
    return _levelStatus.State() == LevelState::Playing && _levelStatus.HasMoveExcludingUnresolved();
}

void Level::OnMoveSuccessful()
{
    // The move is charged and counted before the signals, so that their listeners see the new
    // numbers. The last move fires both signals, the general one first.
    _levelStatus.SpendMove();
    ++_lastPlayedLevelData.UsedMoves;
    _bus.Fire(MoveSpentSignal{});
    if (_levelStatus.LastMove())
        _bus.Fire(LastMoveSpentSignal{});
}

void Level::CollectGoalItem(const ItemData& itemData)
{
    _levelGoalManager.Collect(itemData.GoalId);
    // Copies the goals after each collected item, so the statistics are current whenever the level
    // ends.
    _lastPlayedLevelData.Goals = _levelGoalManager.Goals();
    if (_levelGoalManager.IsCompleted(itemData.GoalId))
        TickOffGoal(itemData);
    // Items collected after the victory still count for their goals, but the state check keeps the
    // level from being won a second time.
    if (!_levelGoalManager.HasWon() || _levelStatus.State() != LevelState::Playing)
        return;
    // Set before the signal: listeners find the level won, and an item they collect in turn stops
    // at the check above.
    _levelStatus.SetState(LevelState::Won);
    _bus.Fire(LevelWonSignal{});
}

void Level::TickOffGoal(const ItemData& itemData)
{
    // TickOff() decides whether the tick still has to be shown, so repeated calls for a goal don't
    // launch it again.
    if (_levelGoalManager.TickOff(itemData.GoalId))
        Launch(ShowGoalCompleted(itemData));
}

// The effect plays where the tick starts.
Task<> Level::ShowGoalCompleted(ItemData itemData)
{
    // The coroutine has its own copy of the record, because it goes on after the caller's
    // reference may have ended.
    const Task<> tick = _goalPanel.PlayGoalCompletedTickAnimation(itemData.GoalId, itemData.Pos);
    co_await Delay(250ms);
    _effectsManager.PlayAt("goal_completed_tick_creation_effect", Vec3(itemData.Pos, 0));
    co_await tick;
    // Looks at the goals again after the wait, since the level may have been won meanwhile. A
    // record without an item has nobody to tell.
    if (!_levelGoalManager.HasWon() && itemData.item != nullptr)
        itemData.item->OnGoalCompleted();
}

void Level::OnItemCollected(int goalId, GoalHit goalHit)
{
    // Comes before the signal, so that listeners find the arrival already counted. The victory
    // doesn't wait for this; CollectGoalItem() has decided it.
    _levelGoalManager.ItemArrived(goalId);
    _bus.Fire(ItemCollectedSignal{
        .GoalId = goalId, .IsCompleted = _levelGoalManager.IsCompleted(goalId), .goalHit = goalHit});
}

} // namespace game
