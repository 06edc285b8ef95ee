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
    // What is still ahead is pale.
    void Initialize(std::string_view featureKey, bool isReached);
    void Initialize(const Reward& reward, bool isReached);
    // Says of a feature that the player has it from now on.
    void ShowUnlocked();

    void CheckContent(ContentCheck& check) override;

private:
    struct Look {
        // Keys that end with an underscore stand for all that begin with them.
        std::string Key = field("key", std::string());
        Sprite* Reached = field("reached");
        Sprite* Ahead = field("ahead");
        // With the number of such a key.
        std::string Value = field("value", std::string());
        KeyOf<Term> Caption = field("caption", "");
    };

    // Null where there is none.
    const Look* Find(std::string_view featureKey) const;
    void ShowReached(const Look& look, bool isReached);

    Localization& _localization = inject;
    RewardVisualIcons& _rewardIcons = inject;
    TimerService& _timerService = inject;

    // What rewards lie on comes first.
    std::vector<Look> _looks = field("looks");
    Image& _icon = field("icon");
    Image& _reward = field("reward");
    Label& _value = field("value");
    Label& _caption = field("caption");
    Transform& _unlocked = field("unlocked");
};

} // namespace game
