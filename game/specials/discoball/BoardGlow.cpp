#include "specials/discoball/BoardGlow.h"

#include "engine/graphics/SpriteRenderer.h"

namespace game {

REGISTER_COMPONENT(BoardGlow, Effect);

void BoardGlow::SetRing(int number)
{
    if (_tints.empty())
        return;
    const Color& tint = _tints[static_cast<std::size_t>(number) % _tints.size()];
    for (SpriteRenderer* const light : _lights)
        light->SetTint(tint.WithAlpha(light->Tint().A));
}

} // namespace game
