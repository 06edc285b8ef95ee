#pragma once

#include "engine/input/Input.h"

#include <cstdint>
#include <string_view>

namespace engine {

// What happens to the screen and the keys, as devices, scripts, bots and tests report it. It counts from the
// next frame on. A finger does one thing a frame, so that a quick tap still begins in one and ends in
// another.
class InputQueue {
public:
    // Whoever reports fingers tells them apart by numbers of its own.
    using Finger = std::int64_t;

    static void Press(Finger finger, Vec2 position);
    static void Move(Finger finger, Vec2 position);
    static void Release(Finger finger);
    // The system took the touch away: it doesn't count as ended.
    static void Cancel(Finger finger);

    enum class Stroke { First, Repeated };
    static void PressKey(Key key, Stroke stroke = Stroke::First);
    static void ReleaseKey(Key key);
    static void Type(std::string_view text);

    // All fingers are cancelled and all keys released, as when the window loses the focus.
    static void LetGo();
};

} // namespace engine
