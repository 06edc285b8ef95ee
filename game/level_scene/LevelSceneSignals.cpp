#include "level_scene/LevelSceneSignals.h"

#include "board/level/LevelServices.h"
#include "engine/container/Container.h"
#include "engine/container/SignalBus.h"

namespace game {

void DeclareLevelSceneSignals(Container& scene)
{
    DeclareLevelSignals(scene);
    SignalBus& bus = scene.Signals();
    bus.Declare<HideGameScreenSignal>();
    bus.Declare<PlayAvatarAnimationSignal>();
    bus.Declare<RefreshLevelSignal>();
    bus.Declare<ShowGameScreenSignal>();
    bus.Declare<ShowGameplayLiveopsProgressNotificationSignal>();
}

} // namespace game
