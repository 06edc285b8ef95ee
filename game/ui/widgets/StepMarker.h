#pragma once

#include "economy/Reward.h"
#include "engine/ui/RectTransform.h"

namespace game {

class RewardMarker;

// Marks a reward on a bar, and whether the player has it already.
class StepMarker : public RectComponent {
public:
    enum class State { Ahead, Claimable, Claimed };
    void Show(State state);
    // Does nothing if the template has no RewardMarker.
    void ShowRewards(const std::vector<Reward>& rewards);
    // Shows the step as just reached. Its button pops in after `delay`.
    void PopIn(Seconds delay);

    // Null on bars that grant their rewards without a touch.
    Button* ClaimButton() const { return _claimButton; }

private:
    RectTransform& _reward = field("reward");
    Object& _tick = field("tick");
    Button* _claimButton = field("claimButton");
    RewardMarker* _rewardMarker = field("rewardMarker");
};

} // namespace game
