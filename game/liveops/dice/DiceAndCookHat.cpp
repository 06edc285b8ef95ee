/*
 * Walks the hat over the board one plate at a time, in step with the events that its skeleton
 * clips raise. Initialize has to run before MoveToTile, because each jump starts from the plate
 * remembered in _currentBoardStepContainer. The clip says when the hat lifts off and lands, while
 * MoveHat carries it through the air with tweens.
 */
#include "liveops/dice/DiceAndCookHat.h"

#include "engine/Frame.h"
#include "engine/scene/Object.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace game {

REGISTER_COMPONENT(DiceAndCookHat);

void DiceAndCookHat::Initialize(DiceAndCookBoardStepContainer& target)
{
    EndWork();
    _skeleton.ResetPose();
    transform().SetLocalPosition(target.transform().LocalPosition());
    target.Hide();
    StandOn(target);
}

void DiceAndCookHat::StandOn(DiceAndCookBoardStepContainer& target)
{
    _currentBoardStepContainer = &target;
    // The hat goes to the end first: leaving its old place may change the target's index.
    transform().SetSiblingIndex(transform().Parent()->ChildCount());
    // With the hat at index 0 and the plate at 5, the plate drops to 4 and the hat goes to 5,
    // right after it.
    transform().SetSiblingIndex(target.transform().SiblingIndex() + 1);
}

Task<> DiceAndCookHat::MoveToTile(std::vector<DiceAndCookBoardStepContainer*> targets)
{
    using Power = DiceAndCookAnimationPowerType;
    transform().SetSiblingIndex(transform().Parent()->ChildCount());
    for (DiceAndCookBoardStepContainer* const target : targets) {
        // Compares pointers, so a plate may occur only once in the list.
        const bool isLast = target == targets.back();
        const bool isMiss = target->RewardType() == DiceAndCookBoardStepRewardType::Miss;
        const Power power = !isLast ? Power::Normal : isMiss ? Power::NormalEnd : Power::Strong;
        const AwaitedEvent& start = !isLast ? _leaves : isMiss ? _leavesForMiss : _leavesForPayout;

        _currentBoardStepContainer->Animate(power);
        _currentBoardStepContainer->PlayStep();
        const Seconds duration = _skeleton.Play(start.Clip).Duration();
        co_await _skeleton.Raised(start);
        _currentBoardStepContainer->ShowVisual();
        MoveHat(target->transform().LocalPosition(), duration, power);
        target->HideDelayed(isLast ? 0.2s : 0.05s);
        // Only now, because MoveHat reads the height of the take-off from the old plate.
        _currentBoardStepContainer = target;
        if (isLast)
            co_await _skeleton.Raised(isMiss ? _landsOnMiss : _landsOnPayout);
        else
            co_await Delay(duration * 0.5f);
    }
    AnimateMoveEnd();
}

void DiceAndCookHat::MoveHat(const Vec3& target, Seconds duration, DiceAndCookAnimationPowerType power)
{
    const bool isStrong = power == DiceAndCookAnimationPowerType::Strong;
    const float from = _currentBoardStepContainer->transform().LocalPosition().y;
    // From height 100 to 140 the top is 160 for a normal jump and 220 for a strong one. Between
    // plates of equal height y doesn't change at all.
    const float top = std::max(from, target.y) + std::abs(from - target.y) * (isStrong ? 2.0f : 0.5f);
    if (isStrong)
        _audioManager.PlayOnce("dice_and_cook_blue_hat_strong_jump");
    // Up and down take half the clip together, as long as the way across; a strong jump needs only
    // 0.34 of it and is down earlier.
    const Seconds rise = duration * (isStrong ? 0.17f : 0.25f);
    transform().LocalMoveXTo(target.x, duration * 0.5f, isStrong ? Ease::OutQuad : Ease::InOutSine);
    transform()
        .LocalMoveYTo(top, rise, Ease::OutQuint)
        .Then(transform().LocalMoveYTo(target.y, rise, isStrong ? Ease::InExpo : Ease::InQuad));
}

void DiceAndCookHat::AnimateMoveEnd()
{
    using Power = DiceAndCookAnimationPowerType;
    DiceAndCookBoardStepContainer& cell = *_currentBoardStepContainer;
    StandOn(cell);
    cell.Animate(cell.RewardType() == DiceAndCookBoardStepRewardType::Miss ? Power::NormalEnd
                                                                           : Power::StrongEnd);
    cell.PlayLanding();
}

} // namespace game
