#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/ui/RectTransform.h"
#include "ui/effects/DiceAndCookTokenEffect.h"

namespace game {

// How the hat jumps from one plate of the dice board to the next, and what the plates do then.
enum class DiceAndCookAnimationPowerType {
    // A jump from plate to plate on the way.
    Normal,
    // The last jump, to a plate that pays, and the landing there.
    Strong,
    StrongEnd,
    // The last jump, to a plate that pays nothing, and the landing there.
    NormalEnd
};

// A plate of the dice board. Its content is hidden while the hat stands on it.
class DiceAndCookBoardStepContainer : public RectComponent {
public:
    void UpdateVisual(DiceAndCookBoardStepRewardType type, const Sprite* picture, int amount);
    // Shows how much the plate pays at a new bet.
    void UpdateValues(int amount);
    DiceAndCookBoardStepRewardType RewardType() const { return _rewardType; }

    void Animate(DiceAndCookAnimationPowerType power);
    // Call this when the hat jumps off the plate.
    void PlayStep();
    // Call this when the hat has landed and stays on the plate.
    void PlayLanding();

    void Hide();
    // Makes room for the hat that is on its way: shrinks the content after `delay`.
    void HideDelayed(Seconds delay);
    void ShowVisual();

    void CheckContent(ContentCheck& check) override;

private:
    AudioManager& _audioManager = inject;

    Skeleton& _skeleton = field("skeleton");
    Transform& _content = field("content");
    Object& _payout = field("payout");
    Image& _image = field("image");
    Label& _amountText = field("amountText");
    Object& _crossMark = field("crossMark");
    ParticleGraphic& _stepEffect = field("stepEffect");
    ParticleGraphic& _landingEffect = field("landingEffect");

    DiceAndCookBoardStepRewardType _rewardType = DiceAndCookBoardStepRewardType::Miss;
};

} // namespace game
