/*
 * Answers questions about the current touches straight from Input and keeps no state. Start, end
 * and position need exactly one touch and go through OnlyTouch, while holding and the UI test look
 * at the first touch, however many there are.
 */
#include "app/util/InputHandler.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"

namespace game {

namespace {

// Null for no touch as well as for several, so callers must check it.
const Touch* OnlyTouch()
{
    const std::span<const Touch> touches = Input::Touches();
    return touches.size() == 1 ? touches.data() : nullptr;
}

bool IsIn(TouchPhase phase)
{
    const Touch* touch = OnlyTouch();
    return touch != nullptr && touch->Phase == phase;
}

} // namespace

bool InputHandler::NoInputExists()
{
    return Input::Touches().empty();
}

bool InputHandler::IsInputStarted()
{
    return IsIn(TouchPhase::Began);
}

bool InputHandler::IsInputHold()
{
    const std::span<const Touch> touches = Input::Touches();
    return !touches.empty() &&
           (touches.front().Phase == TouchPhase::Moved || touches.front().Phase == TouchPhase::Stationary);
}

bool InputHandler::IsInputEnded()
{
    return IsIn(TouchPhase::Ended);
}

Vec2 InputHandler::RawInputPosition()
{
    const Touch* touch = OnlyTouch();
    return touch != nullptr ? touch->Position : Vec2(0);
}

bool InputHandler::IsOverUI()
{
    // front() of an empty span is undefined, so this must come before it.
    if (NoInputExists())
        return false;
    std::vector<Canvas::Hit> hits;
    Canvas::FindHits(Input::Touches().front().Position, hits);
    return !hits.empty();
}

} // namespace game
