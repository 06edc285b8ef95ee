/*
 * Translates SDL events into calls of InputQueue, with positions in screen pixels and y upwards.
 * Handle() sorts events by type, and those it doesn't know itself go on to the mouse code. The
 * mouse handler and the key handler share three variables: whether the button is down, whether the
 * opposite finger is, and where the mouse was last. Either handler can start or end the opposite
 * finger, so its press and release are guarded against being sent twice.
 */
#include "engine/input/Devices.h"

#include "engine/graphics/Screen.h"
#include "engine/input/InputQueue.h"

#include <SDL2/SDL.h>

#include <utility>

namespace engine {

namespace {

bool isPressed = false;
bool isOpposed = false;
Vec2 pointer{0};

// The middle of the pixel at a mouse position, which SDL counts from the top in window units.
Vec2 ToScreen(std::uint32_t windowId, int x, int y)
{
    const Vec2 size = Screen::Size();
    int width = 0, height = 0;
    if (SDL_Window* window = SDL_GetWindowFromID(windowId))
        SDL_GetWindowSize(window, &width, &height);
    // On a dense display, a window of 100 x 200 units may have 200 x 400 pixels: the scale is 2,
    // and (10, 20) becomes (21, 41) from the top, thus (21, 359). An unknown window or one without
    // a size leaves the scale at 1 and avoids a division by zero.
    const Vec2 scale = width > 0 && height > 0 ? size / Vec2(width, height) : Vec2(1);
    const Vec2 fromTop = (Vec2(x, y) + 0.5f) * scale;
    return {fromTop.x, size.y - fromTop.y};
}

void PressOpposite()
{
    // The flag is set only if the button is down, so control alone leaves it clear. Repeats of a
    // held control key end here.
    if (!isPressed || std::exchange(isOpposed, true))
        return;
    // Mirrored at the middle: on a screen of 100 x 200, (10.5, 179.5) gives (89.5, 20.5).
    InputQueue::Press(InputQueue::Opposite, Screen::Size() - pointer);
}

void ReleaseOpposite()
{
    if (std::exchange(isOpposed, false))
        InputQueue::Release(InputQueue::Opposite);
}

void HandleMouse(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.button != SDL_BUTTON_LEFT)
            break;
        pointer = ToScreen(event.button.windowID, event.button.x, event.button.y);
        isPressed = true;
        InputQueue::Press(InputQueue::Pointer, pointer);
        // Control may have gone down before the button, when PressOpposite() had nothing to do
        // yet.
        if ((SDL_GetModState() & KMOD_CTRL) != 0)
            PressOpposite();
        break;
    case SDL_MOUSEMOTION:
        // Kept up to date without a pressed button too, because the wheel and a later opposite
        // finger use it.
        pointer = ToScreen(event.motion.windowID, event.motion.x, event.motion.y);
        if (isPressed)
            InputQueue::Move(InputQueue::Pointer, pointer);
        if (isOpposed)
            InputQueue::Move(InputQueue::Opposite, Screen::Size() - pointer);
        break;
    case SDL_MOUSEBUTTONUP:
        if (event.button.button != SDL_BUTTON_LEFT)
            break;
        // Cleared first, so that a control key still held and repeating can't press the opposite
        // finger again.
        isPressed = false;
        ReleaseOpposite();
        InputQueue::Release(InputQueue::Pointer);
        break;
    case SDL_MOUSEWHEEL:
        InputQueue::TurnWheel({.Position = pointer, .Notches = event.wheel.preciseY});
        break;
    }
}

void HandleFinger(const SDL_TouchFingerEvent& finger)
{
    // A finger on the rim counts for the outermost pixel. On the very edge it might miss by a rounding error
    // what covers the screen, and touch what lies behind.
    const Vec2 size = Screen::Size();
    // SDL gives fingers as fractions from 0 to 1, counted from the top, hence 1 - y.
    const Vec2 position = glm::clamp(Vec2(finger.x, 1 - finger.y) * size, Vec2(0.5f), size - 0.5f);
    if (finger.type == SDL_FINGERDOWN)
        InputQueue::Press(finger.fingerId, position);
    else
        InputQueue::Move(finger.fingerId, position);
    // A release carries no position, so the move above has already brought the finger to where it
    // was lifted.
    if (finger.type == SDL_FINGERUP)
        InputQueue::Release(finger.fingerId);
}

Key ToKey(SDL_Keycode code)
{
    // The function keys are consecutive in both SDL and Key: F3 is two after F1 in each.
    if (code >= SDLK_F1 && code <= SDLK_F12)
        return Key(static_cast<int>(Key::F1) + code - SDLK_F1);
    switch (code) {
    case SDLK_LEFT:
        return Key::Left;
    case SDLK_RIGHT:
        return Key::Right;
    case SDLK_UP:
        return Key::Up;
    case SDLK_DOWN:
        return Key::Down;
    case SDLK_HOME:
        return Key::Home;
    case SDLK_END:
        return Key::End;
    case SDLK_LSHIFT:
        return Key::LeftShift;
    case SDLK_RSHIFT:
        return Key::RightShift;
    case SDLK_LCTRL:
        return Key::LeftControl;
    case SDLK_RCTRL:
        return Key::RightControl;
    case SDLK_LALT:
        return Key::LeftAlt;
    case SDLK_RALT:
        return Key::RightAlt;
    case SDLK_KP_ENTER:
        return Key::Enter;
    case SDLK_AC_BACK:
        return Key::Escape;
    default:
        // Below 128, SDL's codes are those of the characters, as in Key: 'd' is 100 in both.
        // Larger ones, such as 252 for 'ü', become None, since Key numbers other keys from 256 on.
        return code > 0 && code < 128 ? Key(code) : Key::None;
    }
}

void HandleKey(const SDL_KeyboardEvent& event)
{
    const Key key = ToKey(event.keysym.sym);
    const bool isControl = key == Key::LeftControl || key == Key::RightControl;
    if (event.type == SDL_KEYUP) {
        InputQueue::ReleaseKey(key);
        if (isControl)
            ReleaseOpposite();
    } else {
        InputQueue::PressKey(key,
                             event.repeat != 0 ? InputQueue::Stroke::Repeated : InputQueue::Stroke::First);
        if (isControl)
            PressOpposite();
    }
}

} // namespace

void Devices::Handle(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
        HandleFinger(event.tfinger);
        break;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        HandleKey(event.key);
        break;
    case SDL_TEXTINPUT:
        InputQueue::Type(event.text.text);
        break;
    case SDL_WINDOWEVENT:
        // In a window of another shape, a finger that rests would seem to have moved.
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST ||
            event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
            // LetGo() cancels the fingers, so the flags have to follow. If isOpposed stayed set,
            // the next press with control would count as a repeat and make no second finger.
            isPressed = isOpposed = false;
            InputQueue::LetGo();
        }
        break;
    default:
        HandleMouse(event);
    }
}

} // namespace engine
