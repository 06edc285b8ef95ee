#pragma once

#include "engine/Component.h"
#include "engine/Wait.h"

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

namespace engine {

// A moment that a clip names.
struct AnimationEvent {
    std::string_view Name;
    std::string_view Text;
    std::string_view Clip;
};

// Who hears of the events of one animated object.
class AnimationEvents {
public:
    class Waiter : public Wait {
    public:
        Waiter(AnimationEvents& events, std::string_view name, std::string_view clip,
               const Cancellation& cancellation)
            : Wait(cancellation), _events(events), _name(name), _clip(clip)
        {
        }
        bool await_ready() const { return IsCancelled(); }
        void await_resume() const {}

    private:
        friend class AnimationEvents;
        void Begin() override { _events._waiters.Add(*this); }

        AnimationEvents& _events;
        std::string_view _name, _clip;
    };

    // Until the owner goes. The handlers are called in the order in which they came.
    template <class Owner, class Class>
    void Subscribe(Owner* owner, void (Class::*handler)(const AnimationEvent&))
    {
        _listeners->All.push_back(std::make_unique<Listener>(
            owner, [owner, handler](const AnimationEvent& event) { (owner->*handler)(event); }));
    }

    // What hears of it may do anything, also destroy this.
    void Raise(const AnimationEvent& event);

private:
    struct Listener {
        Handle<Component> Owner;
        std::function<void(const AnimationEvent&)> Hear;
    };
    struct Listeners {
        std::vector<std::unique_ptr<Listener>> All;
        int Hearing = 0;
    };

    // Shared with the calls that tell them, which may outlive this.
    std::shared_ptr<Listeners> _listeners = std::make_shared<Listeners>();
    List<Waiter, SourceLink> _waiters;
};

} // namespace engine
