/*
 * Passes one tint to the particle systems that the template lists; others keep their colours.
 */
#include "board/effects/TintedEffect.h"

#include "engine/graphics/ParticleSystem.h"

namespace game {

REGISTER_COMPONENT(TintedEffect, Effect);

void TintedEffect::SetTint(const Color& tint)
{
    for (ParticleSystem* const particles : _tinted)
        particles->SetTint(tint);
}

} // namespace game
