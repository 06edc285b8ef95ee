/*
 * Shows the player's counters and the play button over the map, and tells reward visuals where to
 * fly. Signals from the panel of the popups switch the counters off and on, and the lookup of a
 * counter fits this by asking that panel first. Raising the play button is counted in
 * _overrideCount, which OverrideSorting() and ResetSorting() change, while the launched
 * LowerPlayButton() watches it and does the lowering.
 */
#include "meta/screens/MetaScreen.h"

#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "ui/attention/AttentionManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/kit/Punch.h"
#include "ui/popups/DynamicHudPanel.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/CurrencyWidget.h"

namespace game {

REGISTER_COMPONENT(MetaScreen, UIScreen);

void MetaScreen::Awake()
{
    _bus.Subscribe<DynamicHudPanelEnabledSignal>(this, &MetaScreen::OnDynamicHudPanelEnabled);
    _bus.Subscribe<DynamicHudPanelDisabledSignal>(this, &MetaScreen::OnDynamicHudPanelDisabled);
}

// The popups that have counters cover the whole screen.
void MetaScreen::OnDynamicHudPanelEnabled()
{
    _counters.SetActive(false);
}

void MetaScreen::OnDynamicHudPanelDisabled()
{
    _counters.SetActive(true);
}

// Popups lie over the play button, whatever comes out of it.
Task<> MetaScreen::LowerPlayButton()
{
    // A popup ends the wait even if the count is still 1. The later ResetSorting() then just
    // brings it to 0.
    co_await Until([this] {
        return _overrideCount == 0 ||
               _attentionManager.GetActiveAttention<Popup>(AttentionLayers::Home) != nullptr;
    });
    _playButtonCanvas.SetOverridesSorting(false);
}

CurrencyWidget* MetaScreen::GetRelatedCurrencyWidget(RewardTypes type) const
{
    if (CurrencyWidget* const shown = _dynamicHudPanel.GetRelatedCurrencyWidget(type))
        return shown;
    switch (type) {
    case RewardTypes::Money:
        return &_money;
    case RewardTypes::Coin:
        return &_coins;
    case RewardTypes::XP:
        return &_xp;
    case RewardTypes::Energy:
        return &_energy;
    default:
        return nullptr;
    }
}

std::optional<Vec3> MetaScreen::GetRewardVisualDestination(RewardTypes type) const
{
    const CurrencyWidget* const counter = GetRelatedCurrencyWidget(type);
    return counter != nullptr ? counter->Icon().transform().Position() : _playButton.Position();
}

void MetaScreen::OnRewardLanded(RewardTypes)
{
    _playButtonHit.Play();
    _audioManager.PlayOnce("play_button_hit");
    ShakePlayButton();
}

void MetaScreen::ShakePlayButton()
{
    Punch(_playButton);
}

void MetaScreen::OverrideSorting()
{
    _playButtonCanvas.SetOverridesSorting(true);
    // The first call starts the watcher. One that raises the count to 2 relies on the same
    // watcher.
    if (++_overrideCount == 1)
        Launch(LowerPlayButton());
}

void MetaScreen::ResetSorting()
{
    // The button isn't lowered here, but when LowerPlayButton() next checks the count.
    --_overrideCount;
}

void MetaScreen::SetAlpha(float alpha)
{
    // A fade that is still running would overwrite this value.
    Tween::Kill(&_canvasGroup);
    _canvasGroup.SetAlpha(alpha);
}

Tween MetaScreen::FadeTo(float alpha, Seconds duration, Ease ease)
{
    Tween::Kill(&_canvasGroup);
    return _canvasGroup.FadeTo(alpha, duration, ease);
}

void MetaScreen::SetInteractable(bool isInteractable)
{
    // Both are needed: a group that merely stops reacting could still hold touches back from the
    // map.
    _canvasGroup.SetInteractable(isInteractable);
    _canvasGroup.SetBlocksTouches(isInteractable);
}

} // namespace game
