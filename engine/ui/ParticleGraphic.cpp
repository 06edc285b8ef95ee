#include "engine/ui/ParticleGraphic.h"

#include <limits>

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
    DrawParticles(
        list,
        {.Order = context.Order, .Clip = context.Clip, .Tint = Tint().WithAlpha(Tint().A * context.Alpha)});
}

// Particles may leave the rectangle, so the graphic is always drawn.
Rect ParticleGraphic::DrawnRect() const
{
    constexpr float far = std::numeric_limits<float>::max();
    return {Vec2(-far), Vec2(far)};
}

} // namespace engine
