/*
 * Runs the steps of a level's start one after another: each is awaited, so the next isn't even
 * started before it has finished. The steps share LevelStartData with this code, and
 * WinStreakTransaction takes its gifts out of there as it runs.
 */
#include "level_scene/start/LevelStartTransaction.h"

#include "board/transactions/TransactionManager.h"
#include "boosters/GameplayTutorialManager.h"
#include "boosters/lessons/EnhancedTutorialTransaction.h"
#include "boosters/lessons/FirstLevelTutorialTransaction.h"
#include "economy/LevelStartData.h"
#include "level_scene/start/NewObstacleUnlockTransaction.h"
#include "level_scene/start/PreLevelBoosterTransaction.h"
#include "level_scene/start/WinStreakTransaction.h"

namespace game {

Task<> LevelStartTransaction::Start()
{
    if (_tutorialManager.IsFirstLevelTutorial())
        co_await _tm.StartTransaction<FirstLevelTutorialTransaction>();
    if (_tutorialManager.IsEnhancedTutorial())
        co_await _tm.StartTransaction<EnhancedTutorialTransaction>();
    co_await _tm.StartTransaction<NewObstacleUnlockTransaction>();

    // Read this before WinStreakTransaction runs. That empties the list, and the boosters would
    // then follow with 0 ms instead of 650 ms after a streak's gifts.
    const bool hasStreak = !_levelStartData.WinStreakSpecialItems.empty();
    co_await _tm.StartTransaction<WinStreakTransaction>();
    co_await _tm.StartTransaction(
        _tm.CreateTransaction<PreLevelBoosterTransaction>().SetData(hasStreak ? 650ms : 0ms));
}

} // namespace game
