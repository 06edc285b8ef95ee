/*
 * Fades the glow of an item's sprites to a given value.
 */
#include "board/items/MatchItemVisualRoot.h"

#include "app/util/TweenExtensions.h"
#include "engine/graphics/SpriteRenderer.h"

namespace game {

REGISTER_COMPONENT(MatchItemVisualRoot, VisualRoot);

void MatchItemVisualRoot::GlowTo(const Glow& glow, Seconds duration)
{
    for (SpriteRenderer* const sprite : SpritesToGlow()) {
        // An earlier tween still running would write to the same glow.
        Tween::Kill(&sprite->glow());
        TweenItemMaterial(*sprite, glow, duration);
    }
}

} // namespace game
