/*
 * Takes the streak's items out of LevelStartData, waits for room, plays the streak's show on the
 * level screen and then starts the transaction that gives the items. Without items, or once the
 * level is no longer being played, there is no show either.
 */
#include "level_scene/start/WinStreakTransaction.h"

#include "board/data/LevelStatusData.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/TransactionManager.h"
#include "economy/LevelStartData.h"
#include "economy/WinStreakController.h"
#include "level_scene/ILevelScreen.h"
#include "level_scene/start/GiveSpecialItemsTransaction.h"

#include <utility>

namespace game {

Task<> WinStreakTransaction::Start()
{
    const std::vector<int> items = std::exchange(_levelStartData.WinStreakSpecialItems, {});
    if (items.empty())
        co_return;
    co_await WaitForRoom(items.size());
    if (_levelStatus.State() != LevelState::Playing)
        co_return;

    // Taken only after the wait for room, so that this lock doesn't keep the player from moving
    // meanwhile. It covers the whole show.
    const InputLock lock(_levelInputSystem, *this);
    co_await _screen.PlayWinStreak(_winStreakController.CurrentStreakBeforeLevel());
    _tm.AddAndStart(
        _tm.CreateTransaction<GiveSpecialItemsTransaction>().SetData(items, BoosterTrigger::WinStreak));
}

} // namespace game
