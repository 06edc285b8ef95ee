/*
 * Ties the particle simulation to a world renderer: enabling can start the emission, and drawing
 * passes the view's order, the tint and the mask on to DrawParticles().
 */
#include "engine/graphics/ParticleSystem.h"

#include "engine/animation/Property.h"

namespace engine {

REGISTER_COMPONENT(ParticleSystem, Renderer, Particles)
    .With<ParticleSystem>("Play", &ParticleSystem::Play)
    .With<ParticleSystem>("Stop", &ParticleSystem::Stop)
    .With<ParticleSystem>("Clear", &ParticleSystem::Clear);

static const Property particleTint = property<&ParticleSystem::Tint, &ParticleSystem::SetTint>("tint");

void ParticleSystem::OnEnable()
{
    Renderer::OnEnable();
    if (Effect().IsAutomatic)
        Play();
}

void ParticleSystem::Draw(DrawList& list, std::int16_t view)
{
    // Clip stays empty, so the particles are drawn unclipped.
    DrawParticles(list, {.Order = OrderIn(view), .Tint = _tint, .Mask = Mask()});
}

} // namespace engine
