#pragma once

#include "economy/Reward.h"
#include "engine/ui/RectTransform.h"

namespace game {

class RewardMarker;

// Where on a bar something is earned, and whether the player has it already.
class StepMarker : public RectComponent {
public:
    enum class State { Ahead, Claimable, Claimed };
    void Show(State state);
    // Where the template has a place for them.
    void ShowRewards(const std::vector<Reward>& rewards);
    // It has just been reached: the button pops in.
    void PopIn(Seconds delay);

    // Null on bars that pay by themselves.
    Button* ClaimButton() const { return _claimButton; }

private:
    RectTransform& _reward = field("reward");
    Object& _tick = field("tick");
    Button* _claimButton = field("claimButton");
    RewardMarker* _rewardMarker = field("rewardMarker");
};

} // namespace game
