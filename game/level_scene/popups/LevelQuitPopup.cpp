/*
 * Asks whether to quit, and at the first touch of the quit button replaces the question with the
 * most important loss, if there is one. Whether the loss object is active tells which of the two
 * is on show. A further touch, or the first one when nothing is at stake, fires LevelLostSignal,
 * and the popup's own subscription to that signal closes it.
 */
#include "level_scene/popups/LevelQuitPopup.h"

#include "board/level/LevelSignals.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "level_scene/GameSceneController.h"
#include "level_scene/offer/ProgressAtStake.h"
#include "level_scene/offer/ProgressLossView.h"
#include "liveops/LiveopsSignals.h"
#include "ui/audio/AudioManager.h"

namespace game {

REGISTER_COMPONENT(LevelQuitPopup, Popup);

Task<> LevelQuitPopup::OnPopulated()
{
    _exitButton.Clicked.Add(this, &LevelQuitPopup::OnKeepClicked);
    _keepButton.Clicked.Add(this, &LevelQuitPopup::OnKeepClicked);
    _quitButton.Clicked.Add(this, &LevelQuitPopup::OnQuitClicked);
    return {};
}

Task<> LevelQuitPopup::OnPreShow()
{
    // Cascades may still decide the level.
    _bus.Subscribe<LevelWonSignal>(this, &LevelQuitPopup::OnKeepClicked);
    _bus.Subscribe<LevelLostSignal>(this, &LevelQuitPopup::OnKeepClicked);
    _bus.Subscribe<LiveopsDeactivatedSignal>(this, &LevelQuitPopup::OnLiveopsDeactivated);
    // Goes back to the question, as an earlier showing may have ended with the loss.
    _question.SetActive(true);
    _loss.object().SetActive(false);
    return {};
}

void LevelQuitPopup::OnQuitClicked()
{
    // The check for a visible loss comes first, so that the second touch quits instead of showing
    // the loss again.
    if (!_loss.object().IsActive() && TryToShowLoss(CookEntrance::Enters))
        return;
    _audioManager.PlayStinger("sfx_stinger_level_fail");
    _bus.Fire(LevelLostSignal{LoseReason::Quit});
}

// The player may have put the game aside when he was told that he would lose the event's tokens.
void LevelQuitPopup::OnLiveopsDeactivated()
{
    // While the question is on show, nothing needs to change. Otherwise the next loss takes the
    // place of the old one, and the question returns only if none is left.
    if (!_loss.object().IsActive() || TryToShowLoss(CookEntrance::IsThere))
        return;
    _question.SetActive(true);
    _loss.object().SetActive(false);
}

bool LevelQuitPopup::TryToShowLoss(CookEntrance cook)
{
    const auto* const stake = _gameSceneController.FindInLevel<ProgressAtStake>();
    if (stake == nullptr)
        return false;
    // The money is the last entry and never missing, so front() is valid, and money at the front
    // means that neither a streak nor an event is at stake.
    const ProgressLoss worst = stake->FindLosses().front();
    if (worst.What == ProgressLoss::Kind::Money && worst.Amount == 0)
        return false;
    _question.SetActive(false);
    _loss.object().SetActive(true);
    _loss.Show(worst, cook);
    PauseAnswers();
    return true;
}

} // namespace game
