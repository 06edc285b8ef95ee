#include "engine/graphics/ParticleSystem.h"

#include "engine/animation/Property.h"

namespace engine {

REGISTER_COMPONENT(ParticleSystem, Renderer, Particles);

static const Property tint = property<&ParticleSystem::Tint, &ParticleSystem::SetTint>("tint");

void ParticleSystem::OnEnable()
{
    Renderer::OnEnable();
    if (Effect().IsAutomatic)
        Play();
}

void ParticleSystem::Draw(DrawList& list, std::int16_t view)
{
    DrawParticles(list, {.Order = OrderIn(view), .Tint = _tint, .Mask = Mask()});
}

} // namespace engine
