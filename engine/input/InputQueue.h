#pragma once

#include "engine/input/Input.h"

#include <cstdint>
#include <limits>
#include <string_view>

namespace engine {

// Devices, touch scripts, bots and tests report fingers and keys here. Input shows them from the next frame
// on. A press and what the finger does next are spread over two frames, so that no tap is lost. Only
// taps that pile up while the device hangs are forgotten.
class InputQueue {
public:
    // Reporters number their own fingers: touch screens from 0 up, touch scripts from -1 down, the mouse with
    // the lowest numbers.
    using Finger = std::int64_t;
    enum MouseFinger : Finger {
        Pointer = std::numeric_limits<Finger>::min(),
        Opposite,
        WheelLeft,
        WheelRight
    };

    static void Press(Finger finger, Vec2 position);
    static void Move(Finger finger, Vec2 position);
    static void Release(Finger finger);
    // The system took the touch away: it doesn't count as ended.
    static void Cancel(Finger finger);
    // Spreads the touches reported so far over the next frames. A slow device reports those of a whole
    // picture at once, although they belong to several frames.
    static void SpreadTouches(int frames);

    enum class Stroke { First, Repeated };
    static void PressKey(Key key, Stroke stroke = Stroke::First);
    static void ReleaseKey(Key key);
    static void Type(std::string_view text);
    static void TurnWheel(const WheelTurn& turn);

    // All fingers are cancelled and all keys released, as when the window loses the focus.
    static void LetGo();
};

} // namespace engine
