#include "level_scene/GameSceneController.h"

#include "app/util/FPSChecker.h"
#include "engine/input/Input.h"
#include "ui/attention/AttentionManager.h"
#include "ui/audio/AudioManager.h"

namespace game {

void GameSceneController::BeforeLoad()
{
    _attentionManager.ChangeLayer(AttentionLayers::Game);
    Input::SetMultiTouch(false);
}

void GameSceneController::BeforeUnload()
{
    _attentionManager.ClearLayer(AttentionLayers::Game);
    _fpsChecker.CalculateFPS({.Scene = "gameplay"});
}

void GameSceneController::Unload()
{
    _audioManager.StopAll();
}

} // namespace game
