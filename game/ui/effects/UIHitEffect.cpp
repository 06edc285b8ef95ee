/*
 * Places the effect and starts its particles; without a tween, they alone keep it playing.
 */
#include "ui/effects/UIHitEffect.h"

namespace game {

REGISTER_COMPONENT(UIHitEffect, UIEffectBase);

void UIHitEffect::Play(const Vec3& position)
{
    transform().SetPosition(position);
    PlayParticles();
}

} // namespace game
