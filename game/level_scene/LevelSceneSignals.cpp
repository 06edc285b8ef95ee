/*
 * Lets one call declare the signals that a level scene needs, its own and the board level's, on
 * the container's bus.
 */
#include "level_scene/LevelSceneSignals.h"

#include "board/level/LevelServices.h"
#include "engine/container/Container.h"
#include "engine/container/SignalBus.h"

namespace game {

void DeclareLevelSceneSignals(Container& scene)
{
    DeclareLevelSignals(scene);
    SignalBus& bus = scene.Signals();
    bus.Declare<HideGameScreenSignal, PlayAvatarAnimationSignal, RefreshLevelSignal, ShowGameScreenSignal,
                ShowGameplayLiveopsProgressNotificationSignal>();
}

} // namespace game
