#pragma once

#include "economy/Reward.h"
#include "engine/text/Localization.h"
#include "engine/ui/RectTransform.h"

namespace game {

class RewardVisualIcons;
class TimerService;

// Something that a rank brings: a feature by its key, or a reward.
class ChefsJourneyFeatureIconWidget : public RectComponent {
public:
    // What isn't reached yet is shown pale.
    void Initialize(std::string_view featureKey, bool isReached);
    void Initialize(const Reward& reward, bool isReached);
    // Lets the icon, which must have been scaled to 0, pop up amid stars.
    Tween PopIn();
    // Hides the tick of an icon that is reached.
    void HideTick() { _tick.SetActive(false); }
    // Marks a feature as unlocked. Does nothing for a reward.
    void ShowUnlocked();

    void CheckContent(ContentCheck& check) override;

private:
    struct Look {
        // Keys that end with an underscore stand for all that begin with them.
        std::string Key = field("key", std::string());
        Sprite* Reached = field("reached");
        Sprite* Ahead = field("ahead");
        // Text of _value, in which {0} stands for the end of the feature key, such as a number.
        std::string Value = field("value", std::string());
        KeyOf<Term> Caption = field("caption", "");
    };

    // Null where there is none.
    const Look* Find(std::string_view featureKey) const;
    void ShowReached(const Look& look, bool isReached);

    Localization& _localization = inject;
    RewardVisualIcons& _rewardIcons = inject;
    TimerService& _timerService = inject;

    // The first one is the background for rewards.
    std::vector<Look> _looks = field("looks");
    Image& _icon = field("icon");
    Image& _reward = field("reward");
    Label& _value = field("value");
    Label& _caption = field("caption");
    Object& _tick = field("tick");
    Transform& _unlocked = field("unlocked");
    ParticleGraphic& _unlockEffect = field("unlockEffect");
};

} // namespace game
