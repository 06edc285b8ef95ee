/*
 * Flashes the lights of a cell in the tint of its ring, and counts as playing until their tweens
 * are over.
 */
#include "specials/discoball/BoardGlow.h"

#include "engine/graphics/SpriteRenderer.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(BoardGlow, Effect);

void BoardGlow::Flash(int ring)
{
    if (_tints.empty())
        return;
    // The tints repeat: with four of them, ring 5 takes index 1.
    const Color& tint = _tints[static_cast<std::size_t>(ring) % _tints.size()];
    for (SpriteRenderer* const light : _lights) {
        light->SetTint(tint.WithAlpha(0));
        // Ring 3 waits 180 + 15 = 195 ms before it fades.
        light->FadeTo(1, 20ms, Ease::Linear)
            .Then(light->FadeTo(0, 100ms, Ease::OutQuint).SetDelay(180ms + 5ms * ring));
    }
}

bool BoardGlow::IsPlaying() const
{
    return Effect::IsPlaying() || std::ranges::any_of(_lights, &Tween::IsTweening);
}

void BoardGlow::Reset()
{
    for (SpriteRenderer* const light : _lights)
        Tween::Kill(light);
    Effect::Reset();
}

} // namespace game
