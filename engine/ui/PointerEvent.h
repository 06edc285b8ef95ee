#pragma once

#include "engine/Object.h"

namespace engine {

// A finger on its way from the press to the release. Handlers may write to it. Whoever keeps it after the
// call keeps a handle.
class PointerEvent : public Referable {
public:
    // In pixels of the screen.
    Vec2 PressPosition{0};
    Vec2 Position{0};
    // What the finger touches now, the topmost.
    Handle<Object> Touched;

    // Who is dragged by this finger, and whether that has begun. A handler can give the drag to another
    // object at any time, also at the press: with the flag set that gets every move and the end, but no
    // begin. Without the flag, or without a target, nothing is dragged.
    Handle<Object> DragTarget;
    bool IsDragging = false;
};

// What components hear of fingers. The innermost object below the finger that has a handler gets the event,
// with all its handlers; those around it don't.

// Whoever got a press also gets its release, wherever that is, and after it the click if it is still there.
class IPointerDown {
public:
    virtual void OnPointerDown(PointerEvent& event) = 0;

protected:
    ~IPointerDown() = default;
};

class IPointerUp {
public:
    virtual void OnPointerUp(PointerEvent& event) = 0;

protected:
    ~IPointerUp() = default;
};

class IPointerClick {
public:
    virtual void OnPointerClick(PointerEvent& event) = 0;

protected:
    ~IPointerClick() = default;
};

// The finger came onto the object or what lies in it, and left it or was lifted. All around hear it too.
class IPointerEnter {
public:
    virtual void OnPointerEnter(PointerEvent& event) = 0;

protected:
    ~IPointerEnter() = default;
};

class IPointerExit {
public:
    virtual void OnPointerExit(PointerEvent& event) = 0;

protected:
    ~IPointerExit() = default;
};

// Who has this one can be dragged, and may have the others.
class IDrag {
public:
    virtual void OnDrag(PointerEvent& event) = 0;

protected:
    ~IDrag() = default;
};

// At the press, before any movement.
class IPotentialDrag {
public:
    virtual void OnPotentialDrag(PointerEvent& event) = 0;

protected:
    ~IPotentialDrag() = default;
};

// When the finger has moved far enough. Clearing the event's flag refuses the drag.
class IBeginDrag {
public:
    virtual void OnBeginDrag(PointerEvent& event) = 0;

protected:
    ~IBeginDrag() = default;
};

class IEndDrag {
public:
    virtual void OnEndDrag(PointerEvent& event) = 0;

protected:
    ~IEndDrag() = default;
};

} // namespace engine
