#pragma once

#include "engine/container/Hooks.h"
#include "engine/input/WheelPinch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEvent.h"

#include <memory>
#include <vector>

namespace engine {

struct Touch;

// Tells the components under canvases what the fingers do (PointerEvent.h has the handlers). The mouse wheel
// scrolls the list under the mouse, and where no canvas is it pinches. One for the whole program, a service
// of its container.
class EventSystem : public Tickable {
public:
    // Disabling it ends all presses and drags without a click. Fingers that are down then do nothing until
    // they are lifted.
    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool isEnabled) { _isEnabled = isEnabled; }

    void Tick() override;

private:
    struct Pointer {
        int Touch;
        PointerEvent Event;
        Handle<Object> Pressed;
        std::vector<Handle<Object>> Entered;
        bool MayClick = true;
    };

    void FollowWheel(const WheelTurn& turn);
    void Begin(const Touch& touch);
    void Follow(Pointer& pointer, Vec2 position);
    void Drag(Pointer& pointer);
    void End(Pointer& pointer, bool mayClick);

    // Finds the object under the finger and sends enter and exit events.
    void Look(Pointer& pointer);
    void Enter(Pointer& pointer, Object* touched);

    bool _isEnabled = true;
    std::vector<std::unique_ptr<Pointer>> _pointers;
    std::vector<Canvas::Hit> _hits;
    WheelPinch _wheelPinch;
};

} // namespace engine
