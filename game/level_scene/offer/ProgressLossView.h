#pragma once

#include "engine/tweens/Tween.h"
#include "engine/ui/RectTransform.h"

#include <vector>

namespace game {

using namespace engine;

class SteppedProgressBar;
struct LiveOpsProgressData;
struct ProgressLoss;

// Something that is lost.
class LostThing : public RectComponent {
public:
    // Without a picture it keeps that of its template.
    void Show(int count, const Sprite* picture = nullptr);

private:
    Image& _picture = field("picture");
    // Null for what is lost as a whole.
    Label* _count = field("count");
};

enum class CookEntrance { Enters, IsThere };

// The cook says what the player loses if he gives up.
class ProgressLossView : public RectComponent {
public:
    void Show(const ProgressLoss& loss, CookEntrance cook);
    // Hides the speech bubble but not the cook.
    Tween Hide();

private:
    void Fill(const ProgressLoss& loss);
    void ShowLiveops(const std::vector<LiveOpsProgressData>& liveops);
    void Enter();

    Localization& _localization = inject;

    Skeleton& _cook = field("cook");
    CanvasGroup& _cookGroup = field("cookGroup");
    RectTransform& _bubble = field("bubble");
    Label& _text = field("text");
    // One for each length of a streak.
    std::vector<Sprite*> _streakPictures = field("streakPictures");
    LostThing& _streak = field("streak");
    LostThing& _energy = field("energy");
    LostThing& _money = field("money");
    std::vector<LostThing*> _tokens = field("tokens");
    // The first one stands before the energy, the others before all tokens but the first.
    std::vector<Object*> _plusSigns = field("plusSigns");
    // Rewards of an event that the player would have reached.
    Object& _reward = field("reward");
    Image& _rewardIcon = field("rewardIcon");
    SteppedProgressBar& _rewardBar = field("rewardBar");
    // On the bar: "17/15". Several rewards leave no room for it.
    Label& _rewardNumbers = field("rewardNumbers");
};

} // namespace game
