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
    struct Token {
        Transform* Body = field("body");
        Image* Picture = field("picture");
        ParticleGraphic* Trail = field("trail");
    };

    void PlaySounds(DiceAndCookBoardStepRewardType type);
    void SpreadAndFly(const Token& token, const Vec3& from, const Vec3& spread, const Vec3& target);
    static void Land(const Token& token);

    AudioManager& _audioManager = inject;

    // The first one shows the amount.
    std::vector<Token> _tokens = field("tokens");
    Label& _amount = field("amount");
    // Plays where the tokens come out of the step.
    ParticleGraphic& _spawn = field("spawn");
    // Colours of the particles.
    Color _tokenTint = field("tokenTint", White);
    Color _diceTint = field("diceTint", White);
};

} // namespace game
