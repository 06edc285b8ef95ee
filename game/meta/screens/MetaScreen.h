#pragma once

#include "economy/Reward.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/kit/UIScreen.h"

namespace game {

class AudioManager;
class MapProgressWidget;

// The home screen, which lies over the map: what the player owns, and the way to the next level.
class MetaScreen : public UIScreen {
public:
    CurrencyWidget* GetRelatedCurrencyWidget(RewardTypes type) const override;
    // What has no counter goes to the play button, for the levels to come.
    std::optional<Vec3> GetRewardVisualDestination(RewardTypes type) const override;
    void OnRewardLanded(RewardTypes type) override;

    const Transform& PlayButton() const { return _playButton; }
    // Something has come to it, or is about to come out of it.
    void ShakePlayButton();

    MapProgressWidget& Progress() const { return _progress; }

    void SetAlpha(float alpha);
    Tween FadeTo(float alpha, Seconds duration, Ease ease = {});

private:
    void Awake() override;

    AudioManager& _audioManager = inject;

    CanvasGroup& _canvasGroup = field("canvasGroup");
    CurrencyWidget& _coins = field("coins");
    CurrencyWidget& _energy = field("energy");
    CurrencyWidget& _money = field("money");
    CurrencyWidget& _xp = field("xp");
    MapProgressWidget& _progress = field("progress");
    Transform& _playButton = field("playButton");
};

} // namespace game
