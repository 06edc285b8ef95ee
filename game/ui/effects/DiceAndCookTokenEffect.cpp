/*
 * Flies a handful of tokens from a step of the board to their target. The first one carries the
 * amount and rises alone; the others appear at the top of its rise, spread out and follow. Each
 * token has its own sequence on the shared effect, and only the first one's is returned to the
 * caller. Since all are tied to the effect by Run, it stays out of the pool until the last has
 * landed.
 */
#include "ui/effects/DiceAndCookTokenEffect.h"

#include "engine/Random.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "ui/audio/AudioManager.h"

#include <glm/geometric.hpp>

namespace game {

REGISTER_COMPONENT(DiceAndCookTokenEffect, UIEffectBase);

namespace {

constexpr Seconds Rising = 0.5s, Revealing = 0.7s, Flying = 0.45s;

} // namespace

Tween DiceAndCookTokenEffect::Play(const Flight& flight)
{
    const Color& tint = flight.Type == DiceAndCookBoardStepRewardType::Dice ? _diceTint : _tokenTint;
    for (const Token& token : _tokens) {
        token.Picture->SetSprite(flight.Picture);
        token.Picture->SetAlpha(0);
        token.Trail->SetTint(tint);
    }
    _amount.SetText(GroupDigits(flight.Amount));
    // Effects are reused, and the previous flight faded the amount out.
    _amount.SetAlpha(1);
    PlaySounds(flight.Type);

    const float unit = CanvasScale();
    const Vec3 top = flight.Start + Vec3(0, 125 * unit, 0);
    const Vec3 way = flight.Target - top;
    // One canvas unit towards the target, in pixels. Normalizing a zero vector would give NaN
    // positions, so a target right at the top gets no direction.
    const Vec3 ahead = glm::length(way) > 0 ? glm::normalize(way) * unit : Vec3(0);
    // The others fall back 150 to 200 units from the target and alternate sides: token 1 goes
    // left, token 2 right.
    for (std::size_t i = 1; i < _tokens.size(); ++i) {
        const float side = i % 2 == 0 ? 1.0f : -1.0f;
        const Vec3 spread = ahead * SideRandom::Range(-200.0f, -150.0f) +
                            Vec3(side * SideRandom::Range(50.0f, 150.0f) * unit, 0, 0);
        SpreadAndFly(_tokens[i], top, spread, flight.Target);
    }

    // There must be at least one token. The callbacks keep references into _tokens, so the vector
    // must not change during a flight.
    const Token& first = _tokens.front();
    Transform& main = *first.Body;
    main.SetPosition(flight.Start);
    main.SetLocalScale(1);
    _spawn.SetTint(tint);
    _spawn.Play();
    // Rises until 0.5 s, stretching and settling by 0.6 s, draws back from 0.7 s to 1.1 s and
    // lands at 1.55 s. The others wait 0.7 s, spread for 0.45 s and fly for 0.45 s, so they land
    // at 1.6 s, just after the returned tween ends.
    return Run(Sequence()
                   .Append(main.MoveTo(top, Rising, Ease::OutQuart))
                   .Join(first.Picture->FadeTo(1, 0.3s, Ease::OutQuart))
                   .Join(main.ScaleYTo(1.35f, 0.3s, Ease::OutQuad))
                   .Insert(0.3s, main.ScaleYTo(1, 0.3s, Ease::InSine))
                   .Insert(Revealing, main.MoveTo(top - ahead * 100.0f, 0.4s, Ease::OutSine))
                   .AppendCall([&first] { first.Trail->Play(); })
                   .Append(main.MoveTo(flight.Target, Flying, Ease::InCubic))
                   .Join(_amount.FadeTo(0, 0.2s))
                   .AppendCall([&first] { Land(first); }));
}

void DiceAndCookTokenEffect::SpreadAndFly(const Token& token, const Vec3& from, const Vec3& spread,
                                          const Vec3& target)
{
    Transform& body = *token.Body;
    body.SetPosition(from);
    Run(Sequence()
            .AppendInterval(Revealing)
            .AppendCall([&token] { token.Picture->SetAlpha(1); })
            .Append(body.MoveTo(from + spread, 0.45s, Ease::OutSine))
            .AppendCall([&token] { token.Trail->Play(); })
            .Append(body.MoveTo(target, Flying, Ease::InCubic))
            .AppendCall([&token] { Land(token); }));
}

void DiceAndCookTokenEffect::Land(const Token& token)
{
    token.Picture->SetAlpha(0);
    token.Trail->Stop();
}

void DiceAndCookTokenEffect::PlaySounds(DiceAndCookBoardStepRewardType type)
{
    const bool isDice = type == DiceAndCookBoardStepRewardType::Dice;
    _audioManager.PlayOnce(isDice ? "dice_and_cook_dice_hover" : "dice_and_cook_tomato_hover");
    // Revealing plus the 0.4 s of drawing back is 1.1 s, when the first token darts off. Change
    // this along with the sequence in Play.
    _audioManager.PlayOnce(isDice ? "dice_and_cook_dice_fly" : "dice_and_cook_tomato_fly", Revealing + 0.4s);
}

} // namespace game
