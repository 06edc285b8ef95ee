/*
 * Keeps the streak of won levels across a level's start and end. OnLevelStart() moves the saved
 * streak into _currentStreakBeforeLevel, and the call that ends the level decides what is saved
 * again: the old streak, one more, or 0.
 */
#include "economy/WinStreakController.h"

#include "board/level/LastPlayedLevelData.h"
#include "economy/CommonModel.h"
#include "economy/FeatureManager.h"
#include "economy/LevelStartData.h"
#include "economy/WinStreakRewardData.h"

#include <algorithm>
#include <utility>

namespace game {

void WinStreakController::OnLevelStart()
{
    _currentStreakBeforeLevel = _commonModel.CurrentWinStreak();
    _levelStartData.WinStreakSpecialItems = WinStreakRewardData::GetSpecialItems(_currentStreakBeforeLevel);

    // Only a win gives the streak back, so a player who quits or crashes loses it.
    _commonModel.SetCurrentWinStreak(0);
}

void WinStreakController::OnLevelInterrupted()
{
    _commonModel.SetCurrentWinStreak(std::exchange(_currentStreakBeforeLevel, 0));
}

void WinStreakController::OnLevelWon()
{
    if (!IsUnlocked())
        return;

    // The energy depends on the streak before this win: going from 4 to 5 pays none, while winning
    // at 5 with a bet multiplier of 3 pays 3 * 3 = 9.
    const int streak = std::exchange(_currentStreakBeforeLevel, 0);
    _lastPlayedLevelData.WonEnergyAmount =
        WinStreakRewardData::GetEnergyRewardCount(streak) * _lastPlayedLevelData.CurrentBetMultiplier;
    _commonModel.SetCurrentWinStreak(std::min(streak + 1, WinStreakRewardData::MaxStreak));
}

void WinStreakController::OnLevelLost()
{
    _commonModel.SetCurrentWinStreak(0);
    _currentStreakBeforeLevel = 0;
}

bool WinStreakController::IsUnlocked() const
{
    return _featureManager.WinStreakUnlocked;
}

} // namespace game
