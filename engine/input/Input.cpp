/*
 * Queues what reporters send through InputQueue and turns it, once a frame in Input::Sample(),
 * into the state that Input's getters return. Touch events are applied in order until one has to
 * wait, and the rest stay queued; key events are all used up at once. Fingers are the reporters'
 * numbers and may come again, while each new touch gets its own Id. All state is in variables of
 * this file, without locks, so reporting and sampling must not run at the same time.
 */
#include "engine/input/Input.h"

#include "engine/Time.h"
#include "engine/input/InputQueue.h"

#include <SDL2/SDL_keyboard.h>
#include <SDL2/SDL_video.h>

#include <algorithm>
#include <array>
#include <utility>
#include <vector>

namespace engine {

namespace {

using Finger = InputQueue::Finger;

// For how many frames a press can wait for the touches before it. Taps pile up while a device hangs: later
// ones would hit what only appears after them.
constexpr int LongestWait = 12;

struct TouchEvent {
    enum class Kind { Press, Move, Release, Cancel, CancelAll } What;
    Finger finger = 0;
    Vec2 Position{0};
    // Taken when the event is queued, so that its waiting time can be measured later.
    int ReportFrame = Time::FrameCount();
    int EarliestFrame = 0;
};

struct KeyEvent {
    enum class Kind { Press, Repeat, Release, ReleaseAll, Text } What;
    Key key = Key::None;
    std::string Text;
};

// IsDown lasts from frame to frame, while the other two are cleared at each sampling. A key tapped
// between two frames ends with IsDown false and both others true.
struct KeyState {
    bool IsDown = false;
    bool WasPressed = false;
    bool WasReleased = false;
};

std::vector<TouchEvent> touchEvents;
std::vector<KeyEvent> keyEvents;
WheelTurn nextWheelTurn;

// The touches of this frame, and in the same order the fingers that make them.
std::vector<Touch> touches;
// Grows and shrinks together with touches, because Find() uses an index from one in the other.
std::vector<Finger> fingers;
int lastId = 0;
bool isMultiTouch = true;

std::array<KeyState, static_cast<std::size_t>(Key::Count)> keys;
std::vector<Keystroke> typed;
bool isTyping = false;
WheelTurn wheelTurn;

KeyState& StateOf(Key key)
{
    const auto index = static_cast<std::size_t>(key);
    // Key values outside the table, negative ones included, share the entry of Key::None.
    return keys[index < keys.size() ? index : 0];
}

// The pointer holds only until touches are added or erased.
Touch* Find(Finger finger)
{
    const auto found = std::ranges::find(fingers, finger);
    return found == fingers.end() ? nullptr : &touches[static_cast<std::size_t>(found - fingers.begin())];
}

// Returns false if the event, and with it all later ones, has to wait for the next frame.
bool Begin(const TouchEvent& event)
{
    // A second press of a finger that is down is used up without effect. If its last touch ended
    // in this frame, the press waits until that one is removed, and then gets a new Id.
    if (const Touch* touch = Find(event.finger))
        return touch->IsDown();
    // With one finger allowed, a press is dropped while the first touch is down, but waits if that
    // touch has just ended.
    if (!isMultiTouch && !touches.empty())
        return touches.front().IsDown();
    touches.push_back({.Id = ++lastId, .Position = event.Position, .Phase = TouchPhase::Began});
    fingers.push_back(event.finger);
    return true;
}

bool Change(Touch& touch, const TouchEvent& event)
{
    // Whatever follows the end of a touch is used up without effect.
    if (!touch.IsDown())
        return true;
    // Began has to be seen for a whole frame. A press and release reported together thus show as
    // Began in one frame and Ended in the next.
    if (touch.Phase == TouchPhase::Began)
        return false;
    if (event.What == TouchEvent::Kind::Move) {
        // Several moves in one frame merge: the last position counts, and the phase stays Moved
        // even if the touch comes back.
        if (event.Position != touch.Position)
            touch.Phase = TouchPhase::Moved;
        touch.Position = event.Position;
    } else {
        touch.Phase = event.What == TouchEvent::Kind::Release ? TouchPhase::Ended : TouchPhase::Cancelled;
    }
    return true;
}

// Returns true if the event is used up, applied or not, and false if it has to stay queued.
bool ApplyTouch(const TouchEvent& event)
{
    if (event.EarliestFrame > Time::FrameCount())
        return false;
    // A press reported in frame 100 can begin up to frame 112. From 113 on it is dropped, and its
    // later moves and release find no touch and vanish too.
    if (event.What == TouchEvent::Kind::Press)
        return Time::FrameCount() - event.ReportFrame > LongestWait || Begin(event);
    if (event.What != TouchEvent::Kind::CancelAll) {
        Touch* touch = Find(event.finger);
        return touch == nullptr || Change(*touch, event);
    }
    if (std::ranges::find(touches, TouchPhase::Began, &Touch::Phase) != touches.end())
        return false;
    // Phones report a touch that a call interrupts as lifted, just before the window loses the focus.
    for (Touch& touch : touches)
        touch.Phase = TouchPhase::Cancelled;
    return true;
}

void SampleTouches()
{
    // Runs backwards, because erasing shifts the touches behind the index.
    for (std::size_t i = touches.size(); i-- > 0;) {
        if (touches[i].IsDown()) {
            touches[i].Phase = TouchPhase::Stationary;
        } else {
            touches.erase(touches.begin() + static_cast<std::ptrdiff_t>(i));
            fingers.erase(fingers.begin() + static_cast<std::ptrdiff_t>(i));
        }
    }
    // The search itself applies the events, in order, and stops at the first that must wait. Those
    // before it are erased. One waiting finger thus holds back the later events of the others too,
    // which keeps the order.
    touchEvents.erase(touchEvents.begin(), std::ranges::find_if_not(touchEvents, &ApplyTouch));
}

void ApplyKey(KeyEvent& event)
{
    KeyState& state = StateOf(event.key);
    switch (event.What) {
    case KeyEvent::Kind::Press:
        // A first press also counts as typed, so it goes on into the next case. Repeats are typed
        // only and don't set WasPressed.
        state.IsDown = state.WasPressed = true;
        [[fallthrough]];
    case KeyEvent::Kind::Repeat:
        typed.push_back({.key = event.key});
        break;
    case KeyEvent::Kind::Release:
        // Releasing a key that isn't down, as after ReleaseAll, reports nothing.
        state.WasReleased = state.IsDown;
        state.IsDown = false;
        break;
    case KeyEvent::Kind::ReleaseAll:
        // Only keys that were down count as released, and a press from this same frame stays
        // visible.
        for (KeyState& each : keys)
            each = {.WasPressed = each.WasPressed, .WasReleased = each.IsDown};
        break;
    case KeyEvent::Kind::Text:
        if (isTyping)
            typed.push_back({.Text = std::move(event.Text)});
        break;
    }
}

void SampleKeys()
{
    for (KeyState& state : keys)
        state.WasPressed = state.WasReleased = false;
    typed.clear();
    for (KeyEvent& event : keyEvents)
        ApplyKey(event);
    keyEvents.clear();
}

} // namespace

void Input::Sample()
{
    SampleTouches();
    SampleKeys();
    // Takes what has added up since the last frame and starts again from zero.
    wheelTurn = std::exchange(nextWheelTurn, {});
}

std::span<const Touch> Input::Touches()
{
    return touches;
}

bool Input::IsMultiTouch()
{
    return isMultiTouch;
}

void Input::SetMultiTouch(bool isOn)
{
    isMultiTouch = isOn;
    // The oldest touch stays. The others are cancelled through the queue, so the touches of this
    // frame don't change under their readers.
    if (!isOn)
        for (std::size_t i = 1; i < fingers.size(); ++i)
            InputQueue::Cancel(fingers[i]);
}

bool Input::IsPressed(Key key)
{
    return StateOf(key).WasPressed;
}

bool Input::IsHeld(Key key)
{
    return StateOf(key).IsDown || StateOf(key).WasPressed;
}

bool Input::IsReleased(Key key)
{
    return StateOf(key).WasReleased;
}

const WheelTurn& Input::Wheel()
{
    return wheelTurn;
}

std::span<const Keystroke> Input::Typed()
{
    return typed;
}

void Input::StartTyping(const Rect& area)
{
    // Set before looking for a window, so that texts are accepted without one too.
    isTyping = true;
    SDL_Window* window = SDL_GL_GetCurrentWindow();
    if (window == nullptr)
        return;

    // SDL takes the area in window units, counted from the top.
    int width, height, pixelWidth, pixelHeight;
    SDL_GetWindowSize(window, &width, &height);
    SDL_GL_GetDrawableSize(window, &pixelWidth, &pixelHeight);
    // Pixels to window units: with a window of 100 x 200 and 200 x 400 pixels the scale is 0.5. An
    // area from (20, 40) to (120, 80) then becomes x 10, y 200 - 40 = 160, 50 wide and 20 high.
    const Vec2 scale = Vec2(width, height) / Vec2(std::max(pixelWidth, 1), std::max(pixelHeight, 1));
    const Vec2 size = area.Size() * scale;
    const SDL_Rect place{.x = static_cast<int>(area.Min.x * scale.x),
                         .y = height - static_cast<int>(area.Max.y * scale.y),
                         .w = static_cast<int>(size.x),
                         .h = static_cast<int>(size.y)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

void Input::StopTyping()
{
    isTyping = false;
    if (SDL_GL_GetCurrentWindow() != nullptr)
        SDL_StopTextInput();
}

void InputQueue::Press(Finger finger, Vec2 position)
{
    touchEvents.push_back({TouchEvent::Kind::Press, finger, position});
}

void InputQueue::Move(Finger finger, Vec2 position)
{
    touchEvents.push_back({TouchEvent::Kind::Move, finger, position});
}

void InputQueue::Release(Finger finger)
{
    touchEvents.push_back({TouchEvent::Kind::Release, finger});
}

void InputQueue::Cancel(Finger finger)
{
    touchEvents.push_back({TouchEvent::Kind::Cancel, finger});
}

// In frame 10, four events over 2 frames may apply from frames 11, 11, 12 and 12. Events still
// queued from before are spread too. The report frame stays, so a press put off by more than
// LongestWait frames is dropped. An empty queue skips the loop, and with it the division.
void InputQueue::SpreadTouches(int frames)
{
    const int count = static_cast<int>(touchEvents.size());
    for (int i = 0; i < count; ++i)
        touchEvents[static_cast<std::size_t>(i)].EarliestFrame = Time::FrameCount() + 1 + i * frames / count;
}

void InputQueue::PressKey(Key key, Stroke stroke)
{
    keyEvents.push_back({stroke == Stroke::First ? KeyEvent::Kind::Press : KeyEvent::Kind::Repeat, key, {}});
}

void InputQueue::ReleaseKey(Key key)
{
    keyEvents.push_back({KeyEvent::Kind::Release, key, {}});
}

void InputQueue::Type(std::string_view text)
{
    keyEvents.push_back({KeyEvent::Kind::Text, Key::None, std::string(text)});
}

void InputQueue::TurnWheel(const WheelTurn& turn)
{
    // Notches add up until the next sampling, 1 and 0.5 to 1.5, while the latest position wins.
    nextWheelTurn = {.Position = turn.Position, .Notches = nextWheelTurn.Notches + turn.Notches};
}

void InputQueue::LetGo()
{
    // Queued like the rest, so that presses reported before it are still seen to begin before they
    // are cancelled.
    touchEvents.push_back({TouchEvent::Kind::CancelAll});
    keyEvents.push_back({KeyEvent::Kind::ReleaseAll, Key::None, {}});
}

} // namespace engine
