#pragma once

#include "engine/scene/Object.h"

namespace engine {

// Describes a finger from its press to its release. All handlers get the same object and may change it. To
// keep it after the call, store a Handle<PointerEvent>.
class PointerEvent : public Referable {
public:
    // In pixels of the screen.
    Vec2 PressPosition{0};
    Vec2 Position{0};
    // The topmost object under the finger.
    Handle<Object> Touched;

    // The object that this finger drags, and whether the drag has begun. Handlers may change both at any
    // time, even at the press. An object that is set while IsDragging is true gets OnDrag and OnEndDrag, but
    // no OnBeginDrag.
    Handle<Object> DragTarget;
    bool IsDragging = false;
};

// Components implement these interfaces to handle fingers. Each event goes to the innermost object under the
// finger that has a handler, and not to its parents.

// The object that gets the press also gets the release, wherever the finger is by then, and the click if the
// finger is still on it.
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

// A finger enters an object when it comes onto it or one of its children, and exits when it leaves them or is
// lifted.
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

// An object needs this interface to be dragged. IPotentialDrag, IBeginDrag and IEndDrag are optional.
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

// Called when the finger has moved far enough. Clearing IsDragging refuses the drag.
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
