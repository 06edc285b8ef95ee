/*
 * Throws a note out, lets it sink and draws it to its destination, while the note itself tilts and
 * shrinks below the moving effect. Counted from the end of the delay, the throw lasts until 0.4 s,
 * the sinking until 0.8 s and the pull until 1.2 s.
 */
#include "ui/effects/UIMoneyEffect.h"

#include "engine/Random.h"
#include "engine/scene/Object.h"

namespace game {

REGISTER_COMPONENT(UIMoneyEffect, UIEffectBase);

Tween UIMoneyEffect::Play(const Flight& flight)
{
    // Notes thrown level or upwards count as near and are drawn larger, at 1.15 to 1.35 against
    // 0.85 to 1.15.
    const bool isNear = flight.Offset.y >= 0;
    const Vec2 drift = isNear ? Vec2(SideRandom::Range(-100.0f, -50.0f), SideRandom::Range(-100.0f, -50.0f))
                              : Vec2(SideRandom::Range(-20, -50), SideRandom::Range(-20, -50));
    const Vec3 out = flight.Start + Vec3(flight.Offset * CanvasScale(), 0);
    const Vec3 low = out + Vec3(drift * CanvasScale(), 0);

    transform().SetPosition(flight.Start);
    // Hidden until Appear. The previous flight left the note turned by 75 degrees and shrunken.
    _note.object().SetActive(false);
    _note.SetLocalAngles(Vec3(0));
    _note.SetLocalScale(isNear ? SideRandom::Range(1.15f, 1.35f) : SideRandom::Range(0.85f, 1.15f));
    const auto tilt = static_cast<float>(SideRandom::Range(-25, 25));
    // The note is still shrinking when it lands.
    Run(_note.ScaleTo(0.5f, 1s).SetDelay(flight.StartDelay + 0.8s));
    // Insert counts from the start of the sequence, so the delay is added each time. The first
    // Append then follows the last insert, 0.8 s after the delay.
    return Run(Sequence()
                   .AppendInterval(flight.StartDelay)
                   .AppendCall([this] { Appear(); })
                   .Insert(flight.StartDelay, _note.LocalRotateTo({0, 0, tilt}, 0.5s))
                   .Insert(flight.StartDelay, transform().MoveTo(out, 0.4s, Ease::OutCubic))
                   .Insert(flight.StartDelay + 0.4s, transform().MoveTo(low, 0.4s, Ease::InSine))
                   .Append(transform().MoveXTo(flight.Destination.x, 0.4s, Ease::InSine))
                   .Join(transform().MoveYTo(flight.Destination.y, 0.4s, Ease::InQuad))
                   .Join(_note.LocalRotateTo({0, 0, 75}, 0.35s))
                   .AppendCall([this] {
                       _note.object().SetActive(false);
                       StopParticles();
                   }));
}

void UIMoneyEffect::Appear()
{
    _note.object().SetActive(true);
    PlayParticles();
}

} // namespace game
