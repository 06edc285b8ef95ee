/*
 * Switches a marker's reward, tick and button to a state, and animates the moment a step is
 * reached. Show stops running tweens and resets the scales, so it can cut a PopIn short at any
 * point.
 */
#include "ui/widgets/StepMarker.h"

#include "economy/rewards/RewardMarker.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"

namespace game {

REGISTER_COMPONENT(StepMarker);

void StepMarker::Show(State state)
{
    Tween::Kill(&_reward);
    _reward.SetLocalScale(1);
    _reward.object().SetActive(state != State::Claimed);
    _tick.SetActive(state == State::Claimed);
    if (_claimButton != nullptr) {
        Tween::Kill(&_claimButton->transform());
        _claimButton->transform().SetLocalScale(1);
        _claimButton->object().SetActive(state == State::Claimable);
    }
}

void StepMarker::ShowRewards(const std::vector<Reward>& rewards)
{
    if (_rewardMarker != nullptr)
        _rewardMarker->Show(rewards);
}

void StepMarker::PopIn(Seconds delay)
{
    // Must come first, since it would stop the tweens below and undo the scale of 0.
    Show(State::Claimable);
    if (_claimButton != nullptr) {
        _claimButton->transform().SetLocalScale(0);
        _claimButton->transform().ScaleTo(1, 0.2s, Ease::OutBack()).SetDelay(delay);
    }
    _reward.ScaleTo(1.2f, 0.2s, Ease::OutSine).Then(_reward.ScaleTo(1, 0.15s, Ease::InCirc)).SetDelay(delay);
}

} // namespace game
