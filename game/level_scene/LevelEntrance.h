#pragma once

#include "engine/Inject.h"
#include "engine/Task.h"

namespace game {

using namespace engine;

class AudioManager;
class GameplayCameraManager;
class GameplayTutorialManager;
class ILevelScreen;
class LastPlayedLevelData;
class Level;
class TransactionManager;
class UserPrefs;

// Lets the level come in before the player's eyes, and then lets him play.
class LevelEntrance {
public:
    Task<> Play(int levelNo);

private:
    AudioManager& _audioManager = inject;
    GameplayCameraManager& _cameraManager = inject;
    GameplayTutorialManager& _tutorialManager = inject;
    ILevelScreen& _screen = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    Level& _level = inject;
    SignalBus& _bus = inject;
    TransactionManager& _tm = inject;
    UserPrefs& _userPrefs = inject;
};

} // namespace game
