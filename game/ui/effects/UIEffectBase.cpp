/*
 * Supplies what effects share: their particles, the tie between a tween and its effect, and the
 * way back to the loader. The effect itself is the target of its tweens, which is how IsPlaying
 * finds them and a release kills them. An effect counts as playing while either a tween or a
 * particle graphic is active.
 */
#include "ui/effects/UIEffectBase.h"

#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ParticleGraphic.h"
#include "ui/effects/UIEffectLoader.h"

#include <algorithm>

namespace game {

void UIEffectBase::Awake()
{
    _particles = object().AllBelow<ParticleGraphic>(/*alsoInactive*/ true);
}

void UIEffectBase::OnDestroy()
{
    _loader.Forget(*this);
}

void UIEffectBase::Release()
{
    _loader.Release(*this);
}

bool UIEffectBase::IsPlaying() const
{
    return Tween::IsTweening(this) ||
           std::ranges::any_of(_particles, [](const ParticleGraphic* it) { return it->IsPlaying(); });
}

Tween UIEffectBase::Run(Tween flight)
{
    flight.SetTarget(this);
    // The effect was released before this call, so its flight ends at once.
    if (!object().IsActive())
        flight.Kill();
    return flight;
}

void UIEffectBase::PlayParticles()
{
    for (ParticleGraphic* const particles : _particles)
        particles->Play();
}

void UIEffectBase::StopParticles()
{
    for (ParticleGraphic* const particles : _particles)
        particles->Stop();
}

float UIEffectBase::CanvasScale() const
{
    // Looks up the parents on each call, so the effect must already hang below a canvas, and a new
    // parent may change the result.
    return object().FindAbove<Canvas>()->ScaleFactor();
}

} // namespace game
