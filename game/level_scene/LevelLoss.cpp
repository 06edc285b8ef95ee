/*
 * Ends a level that wasn't won, by one of two routes. A LevelLostSignal sets the state to Lost,
 * records and stores the result, tells the server and hands over to LevelExit. OnInterrupted()
 * only gives back the cost and informs the win streak, and leaves the level's state as it is.
 */
#include "level_scene/LevelLoss.h"

#include "app/persistence/Prefs.h"
#include "board/data/LevelStatusData.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelReports.h"
#include "board/level/LevelSignals.h"
#include "economy/GameDemoModel.h"
#include "economy/LevelStartData.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/WinStreakController.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "level_scene/LevelExit.h"
#include "online/ServerManager.h"
#include "online/commands/LevelCommands.h"

#include <algorithm>

namespace game {

namespace {

GameFinishState ToFinishState(LoseReason reason)
{
    switch (reason) {
    case LoseReason::OutOfMoves:
        return GameFinishState::OutOfMoves;
    case LoseReason::NoPossibleMoves:
        return GameFinishState::NoPossibleMoves;
    // All other reasons are reported as the player quitting.
    default:
        return GameFinishState::Quit;
    }
}

} // namespace

void LevelLoss::Initialize()
{
    _bus.Subscribe(this, &LevelLoss::OnLevelLost);
}

void LevelLoss::OnLevelLost(const LevelLostSignal& signal)
{
    // The state becomes Lost below, so a second signal for the same level ends here and can't
    // refund or report twice. A signal after a win is dropped too.
    if (_levelStatus.State() != LevelState::Playing)
        return;
    Log::I("<color=yellow>Level</color>", "Lose");
    _levelStatus.SetState(LevelState::Lost);
    _lastPlayedLevelData.LevelFinished(_levelStatus);
    if (!_demoModel.IsDemo)
        _bus.Fire(AnalyticsLevelEndSignal{ToFinishState(signal.Reason), _lastPlayedLevelData});
    // Spent moves or quitting don't return the cost, only a board without moves does.
    if (signal.Reason == LoseReason::NoPossibleMoves && !_demoModel.IsDemo)
        GiveBackCost();
    _winStreakController.OnLevelLost();
    // Store this before the server is told, so that the device never knows less than the server.
    _userPrefs.ForceFlush();
    Launch(_serverManager.Execute<LevelLoseCommand>());
    _exit.Leave(signal.Reason);
}

void LevelLoss::OnInterrupted()
{
    // IsPaid is set when the entrance has finished, so an interruption before that has nothing to
    // give back.
    const bool isOver = _levelStatus.State() == LevelState::Won || _levelStatus.State() == LevelState::Lost;
    if (isOver || _demoModel.IsDemo || !_levelStartData.IsPaid)
        return;
    GiveBackCost();
    _winStreakController.OnLevelInterrupted();
}

// For ends that aren't the player's fault: a board without moves, or an interrupted level.
void LevelLoss::GiveBackCost()
{
    // Boosters listed as unlimited are skipped. With PreLevelBoosters {1, 2} and
    // UnlimitedPreLevelBoosters {2}, only booster 1 is returned.
    for (const int booster : _lastPlayedLevelData.PreLevelBoosters)
        if (std::ranges::count(_levelStartData.UnlimitedPreLevelBoosters, booster) == 0)
            _inventory.PreLevelBooster(booster).Increment(1);
    _inventory.GiveEnergyBack(_lastPlayedLevelData.CurrentBetMultiplier);
}

} // namespace game
