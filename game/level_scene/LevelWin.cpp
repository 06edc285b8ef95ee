#include "level_scene/LevelWin.h"

#include "app/BuildData.h"
#include "app/persistence/Prefs.h"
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
}

void LevelWin::OnLevelWon()
{
    Log::I("Level", "Win");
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

void LevelWin::Report()
{
    if (_lastPlayedLevelData.LevelNo == _buildData.MaxLevelInBuild && !_demoModel.IsAutoPlay)
        _bus.Fire(AnalyticsLevelsCompleteSignal{});
    _bus.Fire(AnalyticsLevelEndSignal{GameFinishState::Win, _lastPlayedLevelData});
    _levelRewards.Report();
}

} // namespace game
