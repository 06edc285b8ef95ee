#pragma once

#include "app/startup/BaseSceneController.h"

namespace game {

class AttentionManager;
class AudioManager;
class FPSChecker;

// The scene in which levels are played.
class GameSceneController : public BaseSceneController {
public:
    void BeforeLoad() override;
    void BeforeUnload() override;
    void Unload() override;

private:
    AttentionManager& _attentionManager = inject;
    AudioManager& _audioManager = inject;
    FPSChecker& _fpsChecker = inject;
};

} // namespace game
