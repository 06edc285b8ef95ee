/*
 * Takes a token through its delay, the flight to the gathering point, a rest and the dart to its
 * destination. The effect's own transform travels, while the icon below it stretches and bobs, so
 * the two movements don't disturb each other. With a delay of 0.1 s and a rest of 0.5 s, it
 * arrives after 0.1 + 0.55 + 0.5 + 0.2 = 1.35 s.
 */
#include "ui/effects/UILiveopsRewardTokenEffect.h"

#include "engine/Random.h"
#include "engine/scene/Object.h"
#include "engine/ui/Image.h"

namespace game {

REGISTER_COMPONENT(UILiveopsRewardTokenEffect, UIEffectBase);

Tween UILiveopsRewardTokenEffect::Play(const Flight& flight)
{
    Transform& icon = _icon.transform();
    _icon.SetSprite(flight.Icon);
    // Hidden until the delay is over. Bobbing may have left the icon off its centre, so its
    // position is reset too.
    _icon.object().SetActive(false);
    icon.SetLocalPosition(Vec3(0));
    icon.SetLocalScale({SideRandom::Range(0.75f, 0.85f), SideRandom::Range(1.15f, 1.35f), 1});
    transform().SetPosition(flight.Start);
    transform().SetLocalScale(1);
    return Run(Sequence()
                   .AppendInterval(flight.StartDelay)
                   .AppendCall([this] { Appear(); })
                   .Append(transform().MoveXTo(flight.GatheringPoint.x, GatheringTime, Ease::OutCubic))
                   .Join(transform().MoveYTo(flight.GatheringPoint.y, GatheringTime, Ease::OutSine))
                   .Join(icon.ScaleTo(1, GatheringTime, Ease::InSine))
                   .AppendCall([this] { Bob(); })
                   .AppendInterval(flight.Rest)
                   .Append(transform().MoveXTo(flight.Destination.x, DartingTime, Ease::InCubic))
                   .Join(transform().MoveYTo(flight.Destination.y, DartingTime, Ease::InQuad))
                   .Join(transform().ScaleTo({1.5f, 0.7f, 1}, DartingTime, Ease::InQuad))
                   .AppendCall([this] { Land(); }));
}

void UILiveopsRewardTokenEffect::Appear()
{
    _icon.object().SetActive(true);
    PlayParticles();
}

void UILiveopsRewardTokenEffect::Bob()
{
    // This endless tween belongs to the icon and not to the effect. Tied by Run, it would keep the
    // effect playing for good; as it is, Land has to kill it, also by way of Reset when a flight
    // is cut short.
    _icon.transform().LocalMoveYTo(-30, 0.55s, Ease::InOutSine).SetLoops(Endless, Loop::Yoyo);
}

void UILiveopsRewardTokenEffect::Land()
{
    Tween::Kill(&_icon.transform());
    _icon.object().SetActive(false);
    StopParticles();
}

} // namespace game
