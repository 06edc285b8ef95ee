#pragma once

#include "app/startup/BaseSceneController.h"

namespace game {

class AttentionManager;
class AudioManager;
class FPSChecker;
class MetaScreen;
class RewardVisualLoader;
class SceneManager;

// The map and the home screen.
class MetaSceneController : public BaseSceneController {
public:
    void BeforeLoad() override;
    Task<> OnLoaded() override;
    void OnSceneReady() override;
    void BeforeUnload() override;
    void Unload() override;

private:
    AttentionManager& _attentionManager = inject;
    AudioManager& _audioManager = inject;
    FPSChecker& _fpsChecker = inject;
    MetaScreen& _screen = inject;
    RewardVisualLoader& _rewardVisualLoader = inject;
    SceneManager& _sceneManager = inject;
};

} // namespace game
