#pragma once

#include "economy/Reward.h"
#include "engine/tasks/Task.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/kit/UIScreen.h"

namespace game {

class AttentionManager;
class AudioManager;
class DynamicHudPanel;
class MapProgressWidget;

// The home screen, which lies over the map: what the player owns, and the way to the next level.
class MetaScreen : public UIScreen {
public:
    // The counter of the open popup if that has one, otherwise the screen's own.
    CurrencyWidget* GetRelatedCurrencyWidget(RewardTypes type) const override;
    // The place of the reward's counter. Rewards without one fly to the play button.
    std::optional<Vec3> GetRewardVisualDestination(RewardTypes type) const override;
    void OnRewardLanded(RewardTypes type) override;

    const Transform& PlayButton() const { return _playButton; }
    void ShakePlayButton();
    // Draws the play button over the rewards that come out of it. Calls are counted: each needs a
    // ResetSorting().
    void OverrideSorting();
    void ResetSorting();

    MapProgressWidget& Progress() const { return _progress; }
    // What the screen leaves free of the map.
    const RectTransform& PopupRoom() const { return _popupRoom; }
    // Covers the map and this screen, even while the screen itself is faded out.
    Graphic& GetBlackoutScreenWidget() const { return _blackout; }

    void SetAlpha(float alpha);
    Tween FadeTo(float alpha, Seconds duration, Ease ease = {});
    // If false, touches go through to the map.
    void SetInteractable(bool isInteractable);

private:
    void Awake() override;
    void OnDynamicHudPanelEnabled();
    void OnDynamicHudPanelDisabled();
    Task<> LowerPlayButton();

    AudioManager& _audioManager = inject;
    DynamicHudPanel& _dynamicHudPanel = inject;
    AttentionManager& _attentionManager = inject;
    SignalBus& _bus = inject;

    Graphic& _blackout = field("blackout");
    CanvasGroup& _canvasGroup = field("canvasGroup");
    Object& _counters = field("counters");
    CurrencyWidget& _coins = field("coins");
    CurrencyWidget& _energy = field("energy");
    CurrencyWidget& _money = field("money");
    CurrencyWidget& _xp = field("xp");
    MapProgressWidget& _progress = field("progress");
    RectTransform& _popupRoom = field("popupRoom");
    Transform& _playButton = field("playButton");
    Canvas& _playButtonCanvas = field("playButton");
    ParticleGraphic& _playButtonHit = field("playButtonHit");

    int _overrideCount = 0;
};

} // namespace game
