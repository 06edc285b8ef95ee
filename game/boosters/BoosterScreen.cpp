/*
 * Shows one booster at a time: Show() picks its Look, and a non-null _shown marks the screen as
 * open from then on. A touch for an aimed booster becomes a BoosterUseRequestSignal, and
 * OnBoosterUseResponse() lets the player aim again after a refusal. Hide() clears _shown before it
 * fades, so answers that arrive during the fade are ignored.
 */
#include "boosters/BoosterScreen.h"

#include "boosters/BoosterSignals.h"
#include "economy/InGameBoosters.h"
#include "engine/Time.h"
#include "engine/animation/Skeleton.h"
#include "engine/container/SignalBus.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ParticleGraphic.h"
#include "level_scene/LevelSceneSignals.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(BoosterScreen);

namespace {

// The second tap on a booster's button mustn't use the booster or put it back.
constexpr Seconds AimPause = 0.4s;

} // namespace

void BoosterScreen::Awake()
{
    _exitButton.Clicked.Add(this, &BoosterScreen::OnExitClicked);
    _bus.Subscribe(this, &BoosterScreen::OnBoosterUseResponse);
    _bus.Subscribe(this, &BoosterScreen::OnShowGameScreen);
}

void BoosterScreen::Show(int boosterId)
{
    const auto found = std::ranges::find(_looks, boosterId, &Look::BoosterId);
    if (found == _looks.end())
        return;
    // Points into _looks, so that vector mustn't change while the screen is shown. EnterCook()
    // finds the cook by comparing this address.
    _shown = &*found;
    object().SetActive(true);
    // A fade begun by Hide() may still be running and would draw the alpha back to 0.
    Tween::Kill(&_group);
    _group.SetAlpha(1);
    _group.SetBlocksTouches(true);
    _shownAt = Time::Now();
    SetInteractable(IsAimed());
    ShowTexts();
    EnterCook();
    _sparks.Play();
}

bool BoosterScreen::IsAimed() const
{
    return FindInGameBooster(_shown->BoosterId)->IsAimed;
}

void BoosterScreen::ShowTexts()
{
    _name.SetText(_localization.ToUpper(_localization.Find(_shown->Name)));
    _description.SetText(_localization.Find(_shown->Description));
    _callToAction.SetText(_localization.Find(_shown->CallToAction));
    Tween::Kill(&_texts);
    _texts.SetAlpha(0);
    _texts.FadeTo(1, 0.2s);
}

void BoosterScreen::EnterCook()
{
    for (const Look& look : _looks)
        look.Cook->object().SetActive(&look == _shown);
    Skeleton& cook = *_shown->Cook;
    // Without a mix nothing of the pose from the last showing blends in. The looping clip has its
    // own track, so "does" can later replace "ready" alone.
    cook.Play("ready", {.Mix = 0s});
    cook.Play("lives", {.IsLooping = true, .Track = 1});
    Tween::Kill(&_cooks);
    _cooks.SetLocalScale(0);
    Tween entering = _cooks.ScaleTo(1.1f, 0.2s, Ease::OutBack(1.25f));
    // A booster that isn't aimed acts once the cook has grown; an aimed one waits for
    // OnPointerDown().
    if (!IsAimed())
        entering.OnComplete([&cook] { cook.Play("does"); });
}

void BoosterScreen::SetInteractable(bool isInteractable)
{
    _isInteractable = isInteractable;
    _exitButton.object().SetActive(isInteractable);
}

bool BoosterScreen::TakesAnswers() const
{
    // A screen shown at 10 s drops a tap at 10.3 s and takes one at 10.5 s.
    return Time::Now() - _shownAt >= AimPause;
}

void BoosterScreen::OnPointerDown(PointerEvent& event)
{
    if (!_isInteractable || !TakesAnswers())
        return;
    // Must come before Fire(): a refusal sent from within it makes the screen interactable again,
    // and a later call would undo that.
    SetInteractable(false);
    _bus.Fire(BoosterUseRequestSignal{.BoosterId = _shown->BoosterId, .ScreenPosition = event.PressPosition});
    // A refusal arrives while the signal is fired, so the booster has begun.
    if (IsShown() && !_isInteractable)
        _shown->Cook->Play("does");
}

// The player may aim again.
void BoosterScreen::OnBoosterUseResponse(const BoosterUseResponseSignal& signal)
{
    if (IsShown() && !signal.IsSuccessful)
        SetInteractable(IsAimed());
}

void BoosterScreen::OnExitClicked()
{
    if (TakesAnswers())
        _bus.Fire(BoosterSelectionCancelledSignal{.BoosterId = _shown->BoosterId});
}

void BoosterScreen::OnShowGameScreen(const ShowGameScreenSignal& signal)
{
    if (IsShown())
        Launch(Hide(signal.Duration));
}

Task<> BoosterScreen::Hide(Seconds duration)
{
    _shown = nullptr;
    _isInteractable = false;
    _group.SetBlocksTouches(false);
    co_await _group.FadeTo(0, duration);
    // Another booster may have opened the screen meanwhile.
    if (!IsShown())
        object().SetActive(false);
}

} // namespace game
