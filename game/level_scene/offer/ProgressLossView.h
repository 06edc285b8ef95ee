#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

#include <string>
#include <vector>

namespace game {

using namespace engine;

class SteppedProgressBar;
struct LiveOpsProgressData;
struct ProgressLoss;

// Something that is lost: it cracks and breaks before the player's eyes.
class LostThing : public RectComponent {
public:
    void Show(const std::string& count = {});
    void Show(const std::string& count, const Sprite* picture);

private:
    Task<> Break();

    // Has the clips "whole" and _end, and perhaps "cracks" between them.
    Skeleton* _thing = field("thing");
    Image* _picture = field("picture");
    // Null where the text says how much is lost.
    Label* _count = field("count");
    std::string _end = field("end", std::string("breaks"));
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
