/*
 * Decides what follows a level that wasn't won: nothing under auto play, a reload in demo mode,
 * and otherwise the popup for a retry, which leads to the Meta scene when it is closed.
 */
#include "level_scene/LevelExit.h"

#include "app/startup/SceneManager.h"
#include "board/level/LevelSignals.h"
#include "economy/GameDemoModel.h"
#include "engine/container/SignalBus.h"
#include "level_scene/LevelSceneSignals.h"
#include "meta/prelevel/PreLevelInvitation.h"

namespace game {

void LevelExit::Leave(LoseReason reason)
{
    // Tested before IsDemo, so auto play doesn't restart the level even if both flags are set.
    if (_demoModel.IsAutoPlay)
        return;
    // In demo mode the level starts again.
    if (_demoModel.IsDemo)
        _bus.Fire(RefreshLevelSignal{});
    else
        _invitation.ShowPreLevelPopup(
            {.TriggerFrom = reason == LoseReason::OutOfMoves ? TriggerFrom::Ego : TriggerFrom::PlayButton,
             .OnPopupClosed = [this] { _sceneManager.TryLoadScene(SceneType::Meta); },
             .IsRetry = true});
}

} // namespace game
