/*
 * Moves one icon of a burst from its start to a scattered spot and on to its counter. Scatter
 * picks the spot from the distribution and the order in the burst, and Play turns it into pixels
 * and fits the durations to the start delay. Land then removes the icon, and the effect goes back
 * once its particles are done.
 */
#include "ui/effects/UICurrencyEffect.h"

#include "engine/Random.h"
#include "engine/ui/ParticleGraphic.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(UICurrencyEffect, UIEffectBase);

namespace {

// Offsets in canvas units, sideways and downwards. Only Center and the default use the side: order
// 0 goes right, 1 left, 2 right.
Vec2 Scatter(CurrencyEffectDistributionType type, int order)
{
    const float side = order % 2 == 1 ? -1.0f : 1.0f;
    switch (type) {
    case CurrencyEffectDistributionType::Left:
        return {SideRandom::Range(-250.0f, 0.0f), SideRandom::Range(-250.0f, 0.0f)};
    case CurrencyEffectDistributionType::Right:
        return {SideRandom::Range(-50.0f, 250.0f), SideRandom::Range(-250.0f, 0.0f)};
    case CurrencyEffectDistributionType::Center:
        return {side * SideRandom::Range(0.0f, 75.0f), SideRandom::Range(-150.0f, 0.0f)};
    case CurrencyEffectDistributionType::Bottom:
        return {SideRandom::Range(-125.0f, 125.0f), SideRandom::Range(-400.0f, -150.0f)};
    default:
        return {side * SideRandom::Range(0.0f, 250.0f), SideRandom::Range(-250.0f, 0.0f)};
    }
}

} // namespace

Tween UICurrencyEffect::Play(const Flight& flight)
{
    const bool rises = flight.Rise != Vec2(0);
    const Vec2 out = (Scatter(flight.Distribution, flight.Order) + flight.Rise) * CanvasScale();
    // Half the delay is taken from each leg, so late starters catch up. Without a delay that is
    // 0.6 + 0.75 = 1.35 s; with 0.2 s it is 0.2 + 0.5 + 0.65, again 1.35 s. This holds for delays
    // up to 0.7 s, beyond which the 0.4 s shrinking outlasts the dart. Rising effects keep full
    // legs and arrive 1.1 s after their own delay.
    const Seconds late = rises ? Seconds(0) : flight.StartDelay / 2;
    const Seconds scattering = std::max<Seconds>(0.6s - late, 0s);
    const Seconds darting = std::max<Seconds>((rises ? 0.5s : 0.75s) - late, 0s);

    transform().SetPosition(flight.Start);
    // The last flight left the icon at 0.7.
    _icon.transform().SetLocalScale(1);
    return Run(
        Sequence()
            .AppendInterval(flight.StartDelay)
            .AppendCall([this] { PlayParticles(); })
            .Append(transform().MoveXTo(flight.Start.x + out.x, scattering, Ease::OutSine))
            .Join(transform().MoveYTo(flight.Start.y + out.y, scattering,
                                      rises ? Ease::OutBack() : Ease::OutSine))
            .Append(transform().MoveTo(flight.Destination, darting, rises ? Ease::InQuad : Ease::InQuart))
            .Join(_icon.transform().ScaleTo(0.7f, rises ? 0.5s : 0.4s, Ease::InSine))
            .AppendCall([this] { Land(); }));
}

void UICurrencyEffect::Land()
{
    _icon.Clear();
    StopParticles();
}

} // namespace game
