#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/ui/RectTransform.h"
#include "ui/effects/DiceAndCookTokenEffect.h"

namespace game {

// How the hat jumps from one plate of the dice board to the next, and what the plates do then.
enum class DiceAndCookAnimationPowerType {
    // On to a further plate.
    Normal,
    // Onto one that pays, and the landing there.
    Strong,
    StrongEnd,
    // Onto one that pays nothing, and the landing there.
    NormalEnd
};

// A plate of the dice board. What lies on it makes room for the hat.
class DiceAndCookBoardStepContainer : public RectComponent {
public:
    void UpdateVisual(DiceAndCookBoardStepRewardType type, const Sprite* picture, int amount);
    // With another bet it pays as much.
    void UpdateValues(int amount);
    DiceAndCookBoardStepRewardType RewardType() const { return _rewardType; }

    void Animate(DiceAndCookAnimationPowerType power);
    // The hat jumps off it.
    void PlayStep();
    // The hat has come to stay.
    void PlayLanding();

    void Hide();
    // The hat is on its way.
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
