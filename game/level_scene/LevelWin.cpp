#include "level_scene/LevelWin.h"

#include "app/BuildData.h"
#include "app/Signals.h"
#include "app/persistence/Prefs.h"
#include "board/data/LevelStatusData.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelReports.h"
#include "board/level/LevelSignals.h"
#include "economy/CommonModel.h"
#include "economy/GameDemoModel.h"
#include "economy/WinStreakController.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "level_scene/LevelRewards.h"
#include "level_scene/WinCelebration.h"
#include "liveops/LiveopsManager.h"
#include "online/ServerManager.h"
#include "online/commands/LevelCommands.h"

namespace game {

void LevelWin::Initialize()
{
    _bus.Subscribe<LevelWonSignal>(this, &LevelWin::OnLevelWon);
    _bus.Subscribe(this, &LevelWin::OnFocusChanged);
}

void LevelWin::OnLevelWon()
{
    Log::I("<color=yellow>Level</color>", "Win");
    if (!_demoModel.IsDemo) {
        _commonModel.SetCurrentLevelIndex(_commonModel.CurrentLevelIndex() + 1);
        _winStreakController.OnLevelWon();
    }
    _lastPlayedLevelData.LevelFinished(_levelStatus);
    _levelRewards.Give();
    if (!_demoModel.IsDemo)
        _liveopsManager.OnLevelWin();
    // Store this before the server is told, so that the device never knows less than the server.
    _userPrefs.ForceFlush();
    if (!_demoModel.IsDemo) {
        Report();
        Launch(_serverManager.Execute<LevelWinCommand>());
    }
    _celebration.Start();
}

// The board goes on after the win and earns more money, which is granted when it rests. But a game in the
// background may be killed before.
void LevelWin::OnFocusChanged(const ApplicationFocusChangedSignal& signal)
{
    if (!signal.IsFocused && _levelStatus.State() == LevelState::Won)
        _levelRewards.GiveMoneyWonSince();
}

void LevelWin::Report()
{
    if (_lastPlayedLevelData.LevelNo == _buildData.MaxLevelInBuild && !_demoModel.IsAutoPlay)
        _bus.Fire(AnalyticsLevelsCompleteSignal{});
    _bus.Fire(AnalyticsLevelEndSignal{GameFinishState::Win, _lastPlayedLevelData});
    _levelRewards.Report();
}

} // namespace game
