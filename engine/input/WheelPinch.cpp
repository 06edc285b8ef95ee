/*
 * Plays a pinch on InputQueue for a mouse wheel. Follow starts it and sets the gap it aims for,
 * Advance brings the fingers there over the next frames. _framesLeft ties them together: 0 means
 * that no pinch is on, and each turn sets it back to RestingFrames.
 */
#include "engine/input/WheelPinch.h"

#include "engine/graphics/Screen.h"
#include "engine/input/InputQueue.h"

#include <algorithm>

namespace engine {

namespace {

constexpr int RestingFrames = 15;
// In parts of the screen's height.
constexpr float FirstGap = 0.2f, SmallestGap = 0.04f, GapPerNotch = 0.05f;

} // namespace

Vec2 WheelPinch::HalfGap() const
{
    // With a gap of 0.2 on a screen 1000 pixels high, each finger is 100 pixels from the center.
    return {_gap * Screen::Size().y / 2, 0};
}

void WheelPinch::Follow(const WheelTurn& turn)
{
    if (_framesLeft == 0) {
        // Asked only at the start, as later the pinch's own fingers are down.
        if (!Input::IsMultiTouch() || std::ranges::any_of(Input::Touches(), &Touch::IsDown))
            return;
        _center = turn.Position;
        _gap = _wantedGap = FirstGap;
        InputQueue::Press(InputQueue::WheelLeft, _center - HalfGap());
        InputQueue::Press(InputQueue::WheelRight, _center + HalfGap());
    }
    _wantedGap = std::max(_wantedGap + turn.Notches * GapPerNotch, SmallestGap);
    _framesLeft = RestingFrames;
}

void WheelPinch::Advance()
{
    if (_framesLeft == 0)
        return;
    // Goes 30% of the remaining way in each frame: from 0.2 towards 0.25 the first step leads to
    // 0.215.
    _gap += (_wantedGap - _gap) * 0.3f;
    InputQueue::Move(InputQueue::WheelLeft, _center - HalfGap());
    InputQueue::Move(InputQueue::WheelRight, _center + HalfGap());
    if (--_framesLeft == 0) {
        InputQueue::Cancel(InputQueue::WheelLeft);
        InputQueue::Cancel(InputQueue::WheelRight);
    }
}

} // namespace engine
