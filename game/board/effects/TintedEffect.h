#pragma once

#include "board/effects/Effect.h"

namespace game {

// An effect in the colour of what causes it.
class TintedEffect : public Effect {
public:
    void SetTint(const Color& tint);

private:
    std::vector<ParticleSystem*> _tinted = field("tinted");
};

} // namespace game
