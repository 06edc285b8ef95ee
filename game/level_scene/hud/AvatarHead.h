#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"
#include "level_scene/LevelSceneSignals.h"

namespace game {

// The chef in the top panel. She plays what PlayAvatarAnimationSignal asks for, and while she is idle she
// blinks and looks around by herself.
class AvatarHead : public RectComponent {
private:
    void Awake() override;
    void OnPlay(const PlayAvatarAnimationSignal& signal);
    Task<> Act(AvatarAnimation animation, int request);

    SignalBus& _bus = inject;

    Skeleton& _skeleton = field("skeleton");

    // Counts the requested animations, so that Act() ends when a newer one is requested.
    int _request = 0;
    AvatarAnimation _lastPastime = AvatarAnimation::Idle;
};

} // namespace game
