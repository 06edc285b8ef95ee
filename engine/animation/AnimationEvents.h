#pragma once

#include "engine/Listeners.h"
#include "engine/Wait.h"

#include <string_view>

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
    template <class T, class Class> void Subscribe(T* owner, void (Class::*handler)(const AnimationEvent&))
    {
        _listeners.Add(owner, handler);
    }

    // What hears of it may do anything, also destroy this.
    void Raise(const AnimationEvent& event);

private:
    Listeners<const AnimationEvent&> _listeners;
    List<Waiter, SourceLink> _waiters;
};

} // namespace engine
