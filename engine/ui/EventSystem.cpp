/*
 * Turns the touches and the wheel of each frame into calls on the components under canvases. A
 * finger that goes down gets a Pointer, which keeps what it pressed, may drag and has entered
 * until it is lifted, cancelled or the system is switched off. Tick() takes it through Begin(),
 * Follow() and End(), and Look() first finds what is under the finger. Objects are kept as
 * handles, because a handler may destroy them between two events.
 */
#include "engine/ui/EventSystem.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Object.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace engine {

namespace {

// How far a finger moves before it drags, in parts of the screen's height.
constexpr float DragThreshold = 0.01f;

template <class Handler> bool Handles(const Object& object)
{
    return std::ranges::any_of(object.Components(), [](Component* component) {
        return component->IsEnabledInTree() && dynamic_cast<Handler*>(component) != nullptr;
    });
}

// Searches the object and its parents. Null if none has such a handler.
template <class Handler> Object* FindHandler(Object* object)
{
    while (object != nullptr && !Handles<Handler>(*object))
        object = object->Parent();
    return object;
}

// Also calls disabled components, because one that got the press has to get the release.
template <class Handler>
void Tell(const Handle<Object>& target, void (Handler::*method)(PointerEvent&), PointerEvent& event)
{
    // Asks the handle and the number of components anew in each round, since a handler may destroy
    // the object or change its components.
    for (std::size_t i = 0; target && i < target->Components().size(); ++i) {
        auto* handler = dynamic_cast<Handler*>(target->Components()[i]);
        if (handler == nullptr || target->container().IsClosed())
            continue;
        const Container::Running running(&target->container());
        (handler->*method)(event);
    }
}

} // namespace

void EventSystem::Tick()
{
    if (Input::Wheel().Notches != 0 && _isEnabled)
        FollowWheel(Input::Wheel());
    _wheelPinch.Advance();
    for (const Touch& touch : Input::Touches()) {
        const auto found = std::ranges::find(_pointers, touch.Id, [](const auto& one) { return one->Touch; });
        if (found == _pointers.end()) {
            if (touch.Phase == TouchPhase::Began && _isEnabled)
                Begin(touch);
            continue;
        }
        Pointer& pointer = **found;
        // Runs for the last touch of a finger too, so the place where it is lifted decides on the
        // click.
        if (touch.Phase != TouchPhase::Cancelled && _isEnabled)
            Follow(pointer, touch.Position);
        if (!touch.IsDown() || !_isEnabled) {
            // Out of the list before the last events go out, but alive until End() is through with
            // it.
            const std::unique_ptr<Pointer> ended = std::move(*found);
            _pointers.erase(found);
            End(*ended, touch.Phase == TouchPhase::Ended && _isEnabled);
        }
    }
}

void EventSystem::FollowWheel(const WheelTurn& turn)
{
    // The wheel does nothing over a graphic that has no list above it.
    Canvas::FindHits(turn.Position, _hits);
    if (_hits.empty())
        _wheelPinch.Follow(turn);
    else if (ScrollView* const list = _hits.front().graphic->object().FindAbove<ScrollView>())
        list->FollowWheel(turn.Notches);
}

void EventSystem::Begin(const Touch& touch)
{
    Pointer& pointer = *_pointers.emplace_back(std::make_unique<Pointer>());
    pointer.Touch = touch.Id;
    PointerEvent& event = pointer.Event;
    event.PressPosition = event.Position = touch.Position;
    Look(pointer);

    // One that wants the press goes before one that wants just the click, even if it is further up
    // the tree.
    Object* pressed = FindHandler<IPointerDown>(event.Touched.Get());
    if (pressed == nullptr)
        pressed = FindHandler<IPointerClick>(event.Touched.Get());
    pointer.Pressed = pressed;
    event.DragTarget = FindHandler<IDrag>(event.Touched.Get());

    Tell(pointer.Pressed, &IPointerDown::OnPointerDown, event);
    // Found by its IDrag, so IPotentialDrag needs an IDrag on the same object. The handler may
    // name another target, or set IsDragging to skip the threshold.
    Tell(event.DragTarget, &IPotentialDrag::OnPotentialDrag, event);
}

void EventSystem::Follow(Pointer& pointer, Vec2 position)
{
    const bool hasMoved = position != pointer.Event.Position;
    pointer.Event.Position = position;
    // Also for a finger that rests, because objects can move or vanish under it.
    Look(pointer);
    if (hasMoved)
        Drag(pointer);
}

void EventSystem::Drag(Pointer& pointer)
{
    PointerEvent& event = pointer.Event;
    if (event.DragTarget && !event.IsDragging) {
        // Measured from the press, not along the way. On a screen 1000 high the drag begins 10
        // away from it.
        const float distance = glm::distance(event.Position, event.PressPosition);
        if (distance < DragThreshold * Screen::Size().y)
            return;
        // Set before the call, so that OnBeginDrag can refuse by clearing it. The target is then
        // dropped and isn't asked again during this press.
        event.IsDragging = true;
        Tell(event.DragTarget, &IBeginDrag::OnBeginDrag, event);
        if (!event.IsDragging)
            event.DragTarget = {};
    }
    if (!event.DragTarget || !event.IsDragging)
        return;

    // An object that is dragged isn't clicked.
    pointer.MayClick = false;
    if (pointer.Pressed && !(pointer.Pressed == event.DragTarget)) {
        // Emptied before the call, so End() doesn't send a second release.
        const Handle<Object> released = std::exchange(pointer.Pressed, {});
        Tell(released, &IPointerUp::OnPointerUp, event);
    }
    Tell(event.DragTarget, &IDrag::OnDrag, event);
}

void EventSystem::End(Pointer& pointer, bool mayClick)
{
    PointerEvent& event = pointer.Event;
    // Decided before the release is told, because that handler may change what is pressed or
    // touched.
    const bool isClick = mayClick && pointer.MayClick && !event.IsDragging && pointer.Pressed &&
                         FindHandler<IPointerClick>(event.Touched.Get()) == pointer.Pressed.Get();
    Tell(pointer.Pressed, &IPointerUp::OnPointerUp, event);
    if (isClick)
        Tell(pointer.Pressed, &IPointerClick::OnPointerClick, event);
    if (event.IsDragging)
        Tell(event.DragTarget, &IEndDrag::OnEndDrag, event);
    // Touching nothing makes it leave all that it had entered.
    Enter(pointer, nullptr);
}

void EventSystem::Look(Pointer& pointer)
{
    Canvas::FindHits(pointer.Event.Position, _hits);
    // Taken out at once, because _hits is shared by all fingers and the wheel.
    Object* touched = _hits.empty() ? nullptr : &_hits.front().graphic->object();
    pointer.Event.Touched = touched;
    Enter(pointer, touched);
}

void EventSystem::Enter(Pointer& pointer, Object* touched)
{
    // From the inside to the outside. A parent that stays under the finger is in both lists, so it
    // hears nothing when the finger goes from one child to another.
    std::vector<Handle<Object>> now;
    for (Object* object = touched; object != nullptr; object = object->Parent())
        if (Handles<IPointerEnter>(*object) || Handles<IPointerExit>(*object))
            now.emplace_back(object);
    // Stored before any handler runs, and the loops below go over copies of their own.
    const std::vector<Handle<Object>> before = std::exchange(pointer.Entered, now);

    for (const Handle<Object>& left : before)
        if (std::ranges::find(now, left) == now.end())
            Tell(left, &IPointerExit::OnPointerExit, pointer.Event);
    for (const Handle<Object>& entered : now)
        if (std::ranges::find(before, entered) == before.end())
            Tell(entered, &IPointerEnter::OnPointerEnter, pointer.Event);
}

} // namespace engine
