#pragma once

#include "engine/Types.h"

namespace game {

using namespace engine;

// The one finger that plays. With a second one on the screen nothing begins or ends.
class InputHandler {
public:
    static bool NoInputExists();
    static bool IsInputStarted();
    // Also with several fingers, for the first one.
    static bool IsInputHold();
    // Not when the system took the touch away.
    static bool IsInputEnded();
    // In pixels. Nothing where there isn't exactly one finger.
    static Vec2 RawInputPosition();

    // Whether the first finger touches something under a canvas.
    static bool IsOverUI();
};

} // namespace game
