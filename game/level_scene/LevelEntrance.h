#pragma once

#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

namespace game {

using namespace engine;

class AudioManager;
class GameplayCameraManager;
class GameplayTutorialManager;
class ILevelScreen;
class LastPlayedLevelData;
class Level;
class PlayerInventoryModel;
class ServerManager;
class TransactionManager;
class UserPrefs;
class WinStreakController;
struct GameDemoModel;
struct LevelStartData;

// Plays the level's entrance, takes the energy that the level costs, and starts it.
class LevelEntrance {
public:
    Task<> Play(int levelNo);

private:
    // Takes the energy for this try. Called only when the player can play, so that a level which is left
    // while it loads costs nothing.
    void Pay();

    AudioManager& _audioManager = inject;
    GameDemoModel& _demoModel = inject;
    GameplayCameraManager& _cameraManager = inject;
    GameplayTutorialManager& _tutorialManager = inject;
    ILevelScreen& _screen = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    Level& _level = inject;
    LevelStartData& _levelStartData = inject;
    PlayerInventoryModel& _inventory = inject;
    ServerManager& _serverManager = inject;
    SignalBus& _bus = inject;
    TransactionManager& _tm = inject;
    UserPrefs& _userPrefs = inject;
    WinStreakController& _winStreakController = inject;
};

} // namespace game
