#pragma once

#include "ui/effects/UIEffectBase.h"

namespace game {

class AudioManager;

// Rewards of the dice board's steps.
enum class DiceAndCookBoardStepRewardType { Miss, Token, Dice };

// Tomatoes or dice that rise out of a step of the dice board, where they are counted, spread out and fly to
// their place.
class DiceAndCookTokenEffect : public UIEffectBase {
public:
    struct Flight {
        // Never Miss, which pays nothing.
        DiceAndCookBoardStepRewardType Type = DiceAndCookBoardStepRewardType::Token;
        const Sprite* Picture = nullptr;
        int Amount = 0;
        Vec3 Start{0};
        Vec3 Target{0};
    };
    // Ends when the first one arrives.
    Tween Play(const Flight& flight);

private:
    void PlaySounds(DiceAndCookBoardStepRewardType type);
    void SpreadAndFly(Image& token, const Vec3& from, const Vec3& spread, const Vec3& target);

    AudioManager& _audioManager = inject;

    // The first one shows the amount.
    std::vector<Image*> _tokens = field("tokens");
    Label& _amount = field("amount");
};

} // namespace game
