#pragma once

#include "engine/tasks/Task.h"
#include "liveops/dice/DiceAndCookBoardStepContainer.h"

#include <vector>

namespace game {

// The player's hat, which walks over the plates of the dice board. It has the same parent as the plates.
class DiceAndCookHat : public RectComponent {
public:
    // Puts the hat on a plate without animation.
    void Initialize(DiceAndCookBoardStepContainer& target);
    // Jumps from plate to plate. Ends when the hat lands on the last one.
    Task<> MoveToTile(std::vector<DiceAndCookBoardStepContainer*> targets);

private:
    // Moves the hat through the air. Called when the jump's clip lifts it off.
    void MoveHat(const Vec3& target, Seconds duration, DiceAndCookAnimationPowerType power);
    void AnimateMoveEnd();
    // Draws the hat in front of its plate, but behind the plates further down.
    void StandOn(DiceAndCookBoardStepContainer& target);

    AudioManager& _audioManager = inject;

    Skeleton& _skeleton = field("skeleton");

    AwaitedEvent _leaves = awaited("hat_normal_jump:move_start");
    AwaitedEvent _leavesForMiss = awaited("hat_normal_jump_end:move_start");
    AwaitedEvent _leavesForPayout = awaited("hat_strong_jump:move_start");
    AwaitedEvent _landsOnMiss = awaited("hat_normal_jump_end:move_end");
    AwaitedEvent _landsOnPayout = awaited("hat_strong_jump:move_end");

    DiceAndCookBoardStepContainer* _currentBoardStepContainer = nullptr;
};

} // namespace game
