/*
 * Plays in two parts that the caller joins: Play pops the token out, and Collect later sends it to
 * its destination. In between no tween need be running, so _isWaiting keeps the effect from being
 * released until Collect ends or Release is called.
 */
#include "ui/effects/UIProgressTokenEffect.h"

#include "engine/Random.h"
#include "engine/scene/Object.h"
#include "ui/audio/AudioManager.h"

#include <glm/geometric.hpp>

namespace game {

REGISTER_COMPONENT(UIProgressTokenEffect, UIEffectBase);

Tween UIProgressTokenEffect::Play(const Vec3& position)
{
    _isWaiting = true;
    transform().SetPosition(position);
    transform().SetLocalAngles(Vec3(0));
    // Undoes what Collect did to the token, which the loader doesn't reset.
    _token.SetLocalScale(1);
    _token.object().SetActive(true);
    PlayParticles();
    _audioManager.PlayOnce("sfx_token_fly");
    return Run(transform().MoveTo(position + Vec3(_popOut * CanvasScale(), 0), 0.6s, Ease::OutBack(1.2f)));
}

Tween UIProgressTokenEffect::Collect(const Vec3& destination)
{
    const Vec3 away = transform().Position() - destination;
    const float distance = glm::length(away);
    // One canvas unit away from the destination, in pixels; the check avoids dividing by zero.
    // With the destination straight above and a scale of 2, the token first swings 40 to 100
    // pixels down.
    const Vec3 swing = distance > 0 ? away / distance * CanvasScale() : Vec3(0);
    const Vec3 swung = transform().Position() +
                       swing * Vec3(SideRandom::Range(20.0f, 50.0f), SideRandom::Range(20.0f, 50.0f), 0);
    Run(_token.ScaleTo(0.7f, 0.15s).SetDelay(0.45s));
    return Run(Sequence()
                   .Append(transform().MoveTo(swung, 0.3s, Ease::InSine))
                   .Append(transform().MoveXTo(destination.x, 0.25s, Ease::InSine))
                   .Join(transform().MoveYTo(destination.y, 0.25s, Ease::InQuad))
                   .Join(transform().LocalRotateTo({0, 0, _turn}, 0.25s))
                   .AppendCall([this] {
                       _token.object().SetActive(false);
                       StopParticles();
                       _isWaiting = false;
                   }));
}

} // namespace game
