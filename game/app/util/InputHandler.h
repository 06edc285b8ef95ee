#pragma once

#include "engine/Types.h"

namespace game {

using namespace engine;

// Follows a single finger. While a second one is on the screen, no touch begins or ends.
class InputHandler {
public:
    static bool NoInputExists();
    static bool IsInputStarted();
    // Whether the first finger stays down, whatever other fingers do.
    static bool IsInputHold();
    // False if the system cancelled the touch.
    static bool IsInputEnded();
    // In pixels. (0, 0) unless there is exactly one finger.
    static Vec2 RawInputPosition();

    // Whether the first finger touches something under a canvas.
    static bool IsOverUI();
};

} // namespace game
