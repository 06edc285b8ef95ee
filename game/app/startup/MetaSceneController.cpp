#include "app/startup/MetaSceneController.h"

#include "app/startup/SceneManager.h"
#include "app/util/FPSChecker.h"
#include "economy/rewards/RewardVisualLoader.h"
#include "engine/input/Input.h"
#include "meta/screens/MetaScreen.h"
#include "ui/attention/AttentionManager.h"
#include "ui/audio/AudioManager.h"

namespace game {

void MetaSceneController::BeforeLoad()
{
    _attentionManager.ChangeLayer(AttentionLayers::Home);
    Input::SetMultiTouch(true);
}

Task<> MetaSceneController::OnLoaded()
{
    _audioManager.PlayRandomMetaMusic();
    _attentionManager.ProcessQueue(AttentionLayers::Home);
    co_return;
}

void MetaSceneController::OnSceneReady()
{
    _screen.ClaimWonRewards();
}

void MetaSceneController::BeforeUnload()
{
    _attentionManager.ClearMetaLayers();
    _rewardVisualLoader.DespawnActiveRewardVisuals();
    _fpsChecker.CalculateFPS(
        {.Scene = "meta", .IsNextEpisode = _sceneManager.LoadingState() == SceneLoadingState::LoadingToMeta});
}

void MetaSceneController::Unload()
{
    _audioManager.StopAll();
}

} // namespace game
