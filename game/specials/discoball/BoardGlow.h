#pragma once

#include "board/effects/Effect.h"

namespace game {

// Light that falls on a cell. A wave of it changes its colour from ring to ring.
class BoardGlow : public Effect {
public:
    // Flashes in the colour of the ring. Farther rings stay a little longer.
    void Flash(int ring);

protected:
    bool IsPlaying() const override;
    void Reset() override;

private:
    std::vector<SpriteRenderer*> _lights = field("lights");
    std::vector<Color> _tints = field("tints");
};

} // namespace game
