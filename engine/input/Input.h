#pragma once

#include "engine/Types.h"

#include <span>
#include <string>

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

// A finger on the screen.
struct Touch {
    // Unique for the whole run of the program.
    int Id;
    // In pixels of the screen, y upwards.
    Vec2 Position;
    TouchPhase Phase;

    bool IsDown() const { return Phase != TouchPhase::Ended && Phase != TouchPhase::Cancelled; }
};

// Keys with a character have its code: Key('d'), Key('1').
enum class Key {
    None = 0,
    Backspace = 8,
    Tab = 9,
    Enter = 13,
    // Also the "back" button of phones.
    Escape = 27,
    Space = ' ',
    Slash = '/',
    Delete = 127,
    Left = 256,
    Right,
    Up,
    Down,
    Home,
    End,
    LeftShift,
    RightShift,
    LeftControl,
    RightControl,
    LeftAlt,
    RightAlt,
    F1,
    F2,
    F3,
    F4,
    F5,
    F6,
    F7,
    F8,
    F9,
    F10,
    F11,
    F12,
    Count
};

// Something typed: a text, or a key that edits. Held keys repeat.
struct Keystroke {
    std::string Text;
    Key key = Key::None;
};

// How far the mouse wheel was turned in a frame. Positive notches go away from the player.
struct WheelTurn {
    // Of the mouse, in pixels of the screen.
    Vec2 Position{0};
    float Notches = 0;
};

// The player's input. It is sampled at the start of a frame, before anything else runs, and holds for the
// whole frame. The mouse counts as a finger; a held control key adds a second one.
class Input {
public:
    // All fingers on the screen, the oldest first. A lifted finger stays for one more frame, as Ended or
    // Cancelled.
    static std::span<const Touch> Touches();

    // Without multi-touch only the first finger counts. Switching it off cancels the others.
    static bool IsMultiTouch();
    static void SetMultiTouch(bool isOn);

    // IsPressed: the key went down in this frame. IsHeld: it is down, or was pressed in this frame.
    // IsReleased: it went up in this frame.
    static bool IsPressed(Key key);
    static bool IsHeld(Key key);
    static bool IsReleased(Key key);

    static const WheelTurn& Wheel();

    // What was typed in this frame, in its order. Texts only come after StartTyping().
    static std::span<const Keystroke> Typed();
    // The area, in pixels, stays free of the keyboard on the screen.
    static void StartTyping(const Rect& area);
    static void StopTyping();

private:
    friend class Frame;
    static void Sample();
};

} // namespace engine
