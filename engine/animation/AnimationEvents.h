#pragma once

#include "engine/container/Listeners.h"
#include "engine/tasks/Wait.h"

#include <string_view>

namespace engine {

class Completion;

// An event of a clip, as its handlers get it. The texts live as long as the animation.
struct AnimationEvent {
    std::string_view Name;
    std::string_view Text;
    std::string_view Clip;
};

// The handlers and waiting tasks for the events of one Animator or Skeleton.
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

    // Calls the handler for every event until the owner is destroyed. Handlers are called in the order of
    // Subscribe().
    template <class T, class Class> void Subscribe(T* owner, void (Class::*handler)(const AnimationEvent&))
    {
        _listeners.Add(owner, handler);
    }

    // Lets the waiting tasks wait for `other` instead.
    void HandOver(Completion& other);

    // The handlers and resumed tasks may destroy this object.
    void Raise(const AnimationEvent& event);

private:
    Listeners<const AnimationEvent&> _listeners;
    List<Waiter, SourceLink> _waiters;
};

} // namespace engine
