#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "engine/scene/Transform.h"
#include "engine/tweens/Tween.h"

namespace game {

using namespace engine;

// Scales so that the pivot, a point of the parent's space, stays where it is.
Tween TweenScaleFromPivot(Transform& target, const Vec3& newScale, const Vec3& pivot, Seconds duration,
                          Ease ease = {});

// Changes how a board item glows. Each step goes on from the glow that the last one has left, so most of the
// change comes early. Stop it with `Tween::Kill(&sprite.glow())`.
Tween TweenItemMaterial(SpriteRenderer& sprite, const Glow& end, Seconds duration, Ease ease = Ease::Linear);

// Includes the loops that are still to come.
inline Seconds RemainingTime(const Tween& tween)
{
    return tween.Duration() * (1 - tween.Progress());
}

} // namespace game
