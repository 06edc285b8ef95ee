/*
 * Scrolls by a single quantity, the offset of the view's lower left corner from the content's,
 * from which the normalized position is derived. A drag gathers the finger's way in _pulledOffset
 * and shows it through Stretch, while Tick measures the speed. After the release, Glide carries on
 * with that speed or springs back. The mouse wheel feeds the same _velocity. Scrolled is told from
 * Tick alone, so several moves within a frame lead to at most one call.
 */
#include "engine/ui/ScrollView.h"

#include "engine/Time.h"
#include "engine/animation/Property.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

namespace engine {

REGISTER_COMPONENT(ScrollView);

static const Property position =
    property<&ScrollView::NormalizedPosition, &ScrollView::SetNormalizedPosition>("position");

namespace {

// How fast it springs back, and how far it yields to a finger beyond its ends.
constexpr float SpringFrequency = 14;
constexpr float Yielding = 0.55f;
// The part of its speed that is left after a second of gliding.
constexpr float SpeedKept = 0.13f;
// Canvas units, or units a second, that nobody sees.
constexpr float Nothing = 0.01f;
constexpr float Standstill = 5;
// How far a notch of the mouse wheel goes, in parts of the view, and how quickly.
constexpr float NotchLength = 0.15f;
constexpr float WheelFriction = 12;

// The further it is pulled, the less it yields.
float Stretch(float pull, float most)
{
    return std::copysign(most * (1 - 1 / (std::abs(pull) * Yielding / most + 1)), pull);
}

// The inverse of Stretch. Glide lets the content go as far as most, where the part would be 1 and
// the division below would be by zero, hence the limit of 0.99.
float Unstretch(float stretch, float most)
{
    const float part = std::min(std::abs(stretch) / most, 0.99f);
    return std::copysign(most / Yielding * (1 / (1 - part) - 1), stretch);
}

} // namespace

void ScrollView::Start()
{
    // Without this the first Tick could report the starting position as a movement.
    _toldPosition = NormalizedPosition();
}

void ScrollView::OnDisable()
{
    // A drag that is cut off here doesn't resume: OnDrag does nothing until the next OnBeginDrag.
    _isDragged = _isMoving = false;
    StopMoving();
}

Vec2 ScrollView::Offset() const
{
    const Vec3 corner = _content.ToWorld(Vec3(_content.LocalRect().Min, 0));
    return Rectangle().LocalRect().Min - Vec2(Rectangle().ToLocal(corner));
}

void ScrollView::SetOffset(Vec2 offset)
{
    // The content moves against the offset. The difference is measured in the view's space but
    // added in that of the content's parent, so both need the same scale and rotation.
    _content.SetLocalPosition(_content.LocalPosition() + Vec3(Offset() - offset, 0));
}

// Content that is smaller than the view lies at its top left.
Rect ScrollView::Range() const
{
    // Content 300 high in a view of 100 can go from 0, its lower end, to 200, its upper end. If it
    // is only 60 high, both limits are -40, which holds it at the top.
    const Vec2 hidden = _content.Size() * Vec2(_content.LocalScale()) - Rectangle().Size();
    return {
        {0,                 std::min(hidden.y, 0.0f)   },
        {std::max(hidden.x, 0.0f),             hidden.y}
    };
}

Vec2 ScrollView::MostStretch() const
{
    const Vec2 view = Rectangle().Size();
    // The lower limit keeps Stretch and Unstretch from dividing by zero when there is nothing to
    // scroll.
    return _mostStretch > 0 ? glm::clamp(Range().Size() * _mostStretch, Vec2(Nothing), view) : view;
}

Vec2 ScrollView::NormalizedPosition() const
{
    const Rect range = Range();
    const Vec2 size = range.Size();
    const Vec2 place = Offset() - range.Min;
    // An axis without any way to scroll counts as being at the left or at the top.
    return {size.x > 0 ? place.x / size.x : 0, size.y > 0 ? place.y / size.y : 1};
}

void ScrollView::SetNormalizedPosition(Vec2 position)
{
    const Rect range = Range();
    SetOffset(range.Min + position * range.Size());
    // Lets a position beyond the ends spring back. At rest, Glide would put it at the end at once.
    _isMoving = true;
    StopMoving();
}

ScrollView* ScrollView::FindOuter() const
{
    const Object* parent = object().Parent();
    return parent != nullptr ? parent->FindAbove<ScrollView>() : nullptr;
}

void ScrollView::OnPotentialDrag(PointerEvent&)
{
    StopMoving();
}

void ScrollView::OnBeginDrag(PointerEvent& event)
{
    // A row of cards in a list leaves the list's direction to the list.
    const Vec2 way = glm::abs(event.Position - event.PressPosition);
    ScrollView* const outer = FindOuter();
    // The outer view may pass the drag on in turn. Without an outer view the drag begins here even
    // in a locked direction, and OnDrag's axes hold the content still.
    if (outer != nullptr && !(way.x > way.y ? _isHorizontal : _isVertical)) {
        event.DragTarget = outer->object();
        outer->OnBeginDrag(event);
        return;
    }

    _isDragged = true;
    _isWheeled = false;
    _finger = Rectangle().FromScreen(event.Position);
    const Vec2 offset = Offset();
    const Vec2 end = glm::clamp(offset, Range().Min, Range().Max);
    const Vec2 most = MostStretch();
    // The content may be caught while it is still stretched. Turning the visible stretch back into
    // the pull behind it keeps the content from jumping at the first OnDrag.
    _pulledOffset = end + Vec2(Unstretch(offset.x - end.x, most.x), Unstretch(offset.y - end.y, most.y));
    DragBegun.Tell();
}

void ScrollView::OnDrag(PointerEvent& event)
{
    if (!_isDragged)
        return;
    const Vec2 finger = Rectangle().FromScreen(event.Position);
    const Vec2 axes(_isHorizontal, _isVertical);
    // The offset falls as the finger moves right or up, because the content goes along with it.
    // The sum is kept without the stretch, so that pulling back retraces the same way.
    _pulledOffset -= (finger - std::exchange(_finger, finger)) * axes;

    const Rect range = Range();
    const Vec2 most = MostStretch();
    const Vec2 end = glm::clamp(_pulledOffset, range.Min, range.Max);
    const Vec2 beyond = _pulledOffset - end;
    const Vec2 stretch(Stretch(beyond.x, most.x), Stretch(beyond.y, most.y));
    // A locked axis has 0 in axes and keeps its current offset.
    SetOffset(glm::mix(Offset(), end + stretch, axes));
}

void ScrollView::OnEndDrag(PointerEvent&)
{
    _isDragged = false;
    _isMoving = true;
}

void ScrollView::FollowWheel(float notches)
{
    if (!_isVertical) {
        if (ScrollView* const outer = FindOuter())
            outer->FollowWheel(notches);
    } else if (!_isDragged) {
        _isMoving = _isWheeled = true;
        // A speed v that fades with WheelFriction covers about v / WheelFriction. A notch in a
        // view 600 high gives 1080 units a second and so a way of about 90, which is NotchLength
        // of the view. Notches in quick succession add up.
        _velocity.y += notches * NotchLength * WheelFriction * Rectangle().Size().y;
        DragBegun.Tell();
    }
}

void ScrollView::Tick()
{
    const float seconds = Time::UnscaledDelta().count();
    if (_isDragged && seconds > 0) {
        const Vec2 speed = (Offset() - _lastOffset) / seconds;
        // Smoothed, with a weight that depends on the time passed: about a third at 60 frames a
        // second. The speed fades while the finger rests, so holding still before letting go
        // prevents a glide.
        _velocity = glm::mix(_velocity, speed, 1 - std::exp(-25 * seconds));
    } else if (!_isDragged) {
        Glide(seconds);
    }
    _lastOffset = Offset();

    if (NormalizedPosition() == _toldPosition)
        return;
    Scrolled.Tell(NormalizedPosition());
    // A listener may have corrected it.
    _toldPosition = NormalizedPosition();
}

void ScrollView::Glide(float seconds)
{
    const Rect range = Range();
    const Vec2 most = MostStretch();
    Vec2 offset = Offset();
    const Vec2 before = offset;
    bool isMoving = false;
    for (const int axis : {0, 1}) {
        if (!(axis == 0 ? _isHorizontal : _isVertical))
            continue;
        float& place = offset[axis];
        float& velocity = _velocity[axis];
        const float end = std::clamp(place, range.Min[axis], range.Max[axis]);
        const float beyond = place - end;
        if (std::abs(beyond) < Nothing) {
            // After a second, a speed of 1000 is down to 130 following a finger, but practically
            // to nothing following the wheel.
            velocity *= _isWheeled ? std::exp(-WheelFriction * seconds) : std::pow(SpeedKept, seconds);
            place += velocity * seconds;
            if (std::abs(velocity) < Standstill)
                velocity = 0;
        } else if (_isMoving) {
            // A spring that is damped just so that it doesn't swing.
            const float push = velocity + SpringFrequency * beyond;
            const float left = std::exp(-SpringFrequency * seconds);
            place = end + (beyond + push * seconds) * left;
            velocity = (velocity - SpringFrequency * push * seconds) * left;
            // Stops at the end rather than crossing it, where the leftover speed would start a
            // glide back into the content.
            if ((place - end) * beyond <= 0 || std::abs(place - end) < 0.1f) {
                place = end;
                velocity = 0;
            }
        } else {
            // At rest the content jumps to its end, as when its size or the view's has changed.
            place = end;
            velocity = 0;
        }
        // A fast glide can overshoot within one frame, but no further than a finger could pull.
        place = std::clamp(place, range.Min[axis] - most[axis], range.Max[axis] + most[axis]);
        isMoving = isMoving || velocity != 0 || place != end;
    }
    _isMoving = isMoving;
    if (offset != before)
        SetOffset(offset);
}

} // namespace engine
