#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

namespace game {

class CommonModel;
class LastPlayedLevelData;
class LevelRewards;
class LevelStatusData;
class LiveopsManager;
class ServerManager;
class UserPrefs;
class WinCelebration;
class WinStreakController;
struct ApplicationFocusChangedSignal;
struct BuildData;
struct GameDemoModel;

// What a won level changes for the player. It is done before the celebration starts, so that nothing is lost
// if the game ends meanwhile.
class LevelWin : public Initializable {
public:
    void Initialize() override;

private:
    void OnLevelWon();
    void OnFocusChanged(const ApplicationFocusChangedSignal& signal);
    void Report();

    BuildData& _buildData = inject;
    CommonModel& _commonModel = inject;
    GameDemoModel& _demoModel = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelRewards& _levelRewards = inject;
    LevelStatusData& _levelStatus = inject;
    LiveopsManager& _liveopsManager = inject;
    ServerManager& _serverManager = inject;
    SignalBus& _bus = inject;
    UserPrefs& _userPrefs = inject;
    WinCelebration& _celebration = inject;
    WinStreakController& _winStreakController = inject;
};

} // namespace game
