/*
 * Takes a loaded level to the point where it can be played. The camera and the screen animate in
 * side by side, and only when both have finished is the try paid for, recorded and started, with
 * voice and music last. Play() is a coroutine, so a caller gets a task that ends after the music
 * call.
 */
#include "level_scene/LevelEntrance.h"

#include "board/level/LastPlayedLevelData.h"
#include "board/level/Level.h"
#include "board/transactions/TransactionManager.h"
#include "boosters/GameplayTutorialManager.h"
#include "economy/GameDemoModel.h"
#include "economy/LevelStartData.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/WinStreakController.h"
#include "engine/container/SignalBus.h"
#include "level_scene/GameplayCameraManager.h"
#include "level_scene/ILevelScreen.h"
#include "level_scene/LevelSceneSignals.h"
#include "level_scene/start/LevelStartTransaction.h"
#include "online/ServerManager.h"
#include "online/commands/LevelCommands.h"
#include "ui/audio/AudioManager.h"

#include <array>
#include <utility>

namespace game {

static constexpr std::array<std::string_view, 3> invitations{"sfx_level_start_var8", "sfx_level_start_var9",
                                                             "sfx_level_start_var13"};

Task<> LevelEntrance::Play(int levelNo)
{
    _bus.Fire(PlayAvatarAnimationSignal{AvatarAnimation::Idle});
    // The zoom already runs while the screen's entrance is awaited. Awaiting it afterwards makes
    // the rest wait for whichever of the two takes longer.
    const Task<> zoom = _cameraManager.PlayEnterAnimations();
    co_await _screen.PlayEnterAnimations();
    co_await zoom;

    Pay();
    if (!_demoModel.IsDemo)
        _lastPlayedLevelData.LevelStarted(levelNo, _userPrefs);
    _level.Start();
    Launch(_tm.StartTransaction<LevelStartTransaction>());
    // No voices during a lesson.
    if (!_tutorialManager.IsFirstLevelTutorial() && !_tutorialManager.IsEnhancedTutorial() &&
        !_tutorialManager.NewObstacle())
        _audioManager.PlayRandomVoiceOver(invitations);
    _audioManager.PlayRandomGameplayMusic();
}

void LevelEntrance::Pay()
{
    // In demo mode the test stops before the exchange, so IsPaid keeps its value. Otherwise the
    // exchange sets it and returns the old value: the first call sees false and pays, a later one
    // sees true and returns.
    if (_demoModel.IsDemo || std::exchange(_levelStartData.IsPaid, true))
        return;
    _inventory.LevelStarted();
    _winStreakController.OnLevelStart();
    Launch(_serverManager.Execute<LevelStartCommand>());
}

} // namespace game
