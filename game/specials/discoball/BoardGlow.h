#pragma once

#include "board/effects/Effect.h"

namespace game {

// Light that falls on a cell. A wave of it changes its colour from ring to ring.
class BoardGlow : public Effect {
public:
    void SetRing(int number);

private:
    std::vector<SpriteRenderer*> _lights = field("lights");
    std::vector<Color> _tints = field("tints");
};

} // namespace game
