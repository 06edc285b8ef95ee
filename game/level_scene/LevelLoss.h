#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

namespace game {

class LastPlayedLevelData;
class LevelExit;
class LevelStatusData;
class PlayerInventoryModel;
class ServerManager;
class UserPrefs;
class WinStreakController;
struct GameDemoModel;
struct LevelStartData;
struct LevelLostSignal;

// Handles a lost level, also one that the player has left, or had to leave.
class LevelLoss : public Initializable {
public:
    void Initialize() override;

    // Gives back what the level has cost. Call it when something other than the player ends the game.
    void OnInterrupted();

private:
    void OnLevelLost(const LevelLostSignal& signal);
    void GiveBackCost();

    GameDemoModel& _demoModel = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelExit& _exit = inject;
    LevelStartData& _levelStartData = inject;
    LevelStatusData& _levelStatus = inject;
    PlayerInventoryModel& _inventory = inject;
    ServerManager& _serverManager = inject;
    SignalBus& _bus = inject;
    UserPrefs& _userPrefs = inject;
    WinStreakController& _winStreakController = inject;
};

} // namespace game
