#pragma once

#include "engine/Hooks.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEvent.h"

#include <memory>
#include <vector>

namespace engine {

struct Touch;

// Tells the components under canvases what the fingers do (PointerEvent.h has the handlers). One for the
// whole program, a service of its container.
class EventSystem : public Tickable {
public:
    // Switched off, it ends what the fingers have begun, without a click, and they do nothing more until they
    // are lifted.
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

    void Begin(const Touch& touch);
    void Follow(Pointer& pointer, Vec2 position);
    void Drag(Pointer& pointer);
    void End(Pointer& pointer, bool mayClick);

    // Finds what it touches now and tells those that it came to or left.
    void Look(Pointer& pointer);
    void Enter(Pointer& pointer, Object* touched);

    bool _isEnabled = true;
    std::vector<std::unique_ptr<Pointer>> _pointers;
    std::vector<Canvas::Hit> _hits;
};

} // namespace engine
