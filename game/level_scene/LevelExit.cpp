#include "level_scene/LevelExit.h"

#include "app/startup/SceneManager.h"
#include "board/level/LevelSignals.h"
#include "economy/GameDemoModel.h"
#include "engine/container/SignalBus.h"
#include "level_scene/LevelSceneSignals.h"
#include "meta/prelevel/PreLevelInvitation.h"
#include "ui/popups/InfoPopup.h"
#include "ui/popups/PopupManager.h"

namespace game {

void LevelExit::Leave(LoseReason reason)
{
    if (_demoModel.IsAutoPlay)
        return;
    // In demo mode the level starts again.
    if (_demoModel.IsDemo)
        _bus.Fire(RefreshLevelSignal{});
    else if (reason == LoseReason::NoPossibleMoves)
        ExplainEnd();
    else
        AskToTryAgain(reason);
}

void LevelExit::AskToTryAgain(LoseReason reason)
{
    _invitation.ShowPreLevelPopup(
        {.TriggerFrom = reason == LoseReason::OutOfMoves ? TriggerFrom::Ego : TriggerFrom::PlayButton,
         .OnPopupClosed = [this] { _sceneManager.TryLoadScene(SceneType::Meta); },
         .IsRetry = true});
}

void LevelExit::ExplainEnd()
{
    _popupManager.Show("info",
                       InfoPopupData{.Title = "level_lost_title",
                                     .Description = "level_lost_no_possible_moves",
                                     .OnContinue = [this] { AskToTryAgain(LoseReason::NoPossibleMoves); },
                                     .OnExit = [this] { _sceneManager.TryLoadScene(SceneType::Meta); },
                                     .Icon = InfoPopupIcon::PurchaseFailed,
                                     .Color = InfoPopupColor::Blue,
                                     .NeedsButton = true});
}

} // namespace game
