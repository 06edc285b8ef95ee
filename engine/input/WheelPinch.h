#pragma once

#include "engine/input/Input.h"

namespace engine {

// Two fingers that spread and close about the mouse as its wheel turns. They are cancelled, never released,
// so that they click no button.
class WheelPinch {
public:
    // Does nothing while another finger is down, or without multi-touch.
    void Follow(const WheelTurn& turn);
    // Moves the fingers. Call this once a frame.
    void Advance();

private:
    Vec2 HalfGap() const;

    Vec2 _center{0};
    // In parts of the screen's height.
    float _gap = 0;
    float _wantedGap = 0;
    int _framesLeft = 0;
};

} // namespace engine
