/*
 * Draws particles in the canvas' order and clip, and starts an automatic effect whenever the
 * component is enabled.
 */
#include "engine/ui/ParticleGraphic.h"

namespace engine {

REGISTER_COMPONENT(ParticleGraphic, Graphic, Particles)
    .With<ParticleGraphic>("Play", &ParticleGraphic::Play)
    .With<ParticleGraphic>("Stop", &ParticleGraphic::Stop)
    .With<ParticleGraphic>("Clear", &ParticleGraphic::Clear);

void ParticleGraphic::OnEnable()
{
    Graphic::OnEnable();
    if (Effect().IsAutomatic)
        Play();
}

void ParticleGraphic::Draw(DrawList& list, const Context& context)
{
    // The context's alpha multiplies the tint's own: 0.5 and 0.8 give 0.4.
    DrawParticles(
        list,
        {.Order = context.Order, .Clip = context.Clip, .Tint = Tint().WithAlpha(Tint().A * context.Alpha)});
}

} // namespace engine
