#pragma once

#include "engine/Types.h"

#include <span>
#include <string>

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

// A finger on the screen.
struct Touch {
    // No later touch has the same.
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
    // Phones have a button for it, which goes back.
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
    bool WithShift = false;
    bool WithControl = false;
};

// What the player does. It is sampled at the start of a frame, before anything else runs, and holds for the
// whole frame. The mouse is a finger, too; the wheel, or a held control key, makes a second one.
class Input {
public:
    // In the order in which they began. One that has ended is there for one more frame.
    static std::span<const Touch> Touches();

    // While it is off, only the first finger counts.
    static bool IsMultiTouch();
    static void SetMultiTouch(bool isOn);

    // Went down in this frame; is down, or was in this frame; went up in this frame.
    static bool IsPressed(Key key);
    static bool IsHeld(Key key);
    static bool IsReleased(Key key);

    // In the order in which it was typed. Texts come only while a text field asks for them.
    static std::span<const Keystroke> Typed();
    // The area, in pixels, stays free of the keyboard on the screen.
    static void StartTyping(const Rect& area);
    static void StopTyping();

private:
    friend class Frame;
    static void Sample();
};

} // namespace engine
