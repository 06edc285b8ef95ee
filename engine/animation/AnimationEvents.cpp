#include "engine/animation/AnimationEvents.h"

#include "engine/tasks/Completion.h"

namespace engine {

void AnimationEvents::HandOver(Completion& other)
{
    while (!_waiters.IsEmpty())
        other.Add(_waiters.First());
}

void AnimationEvents::Raise(const AnimationEvent& event)
{
    // The waiting tasks are taken off the list first: a resumed task may wait for the same event again or
    // destroy this object.
    List<Waiter, SourceLink> woken;
    _waiters.ForEach([&](Waiter& waiter) {
        if (waiter._name == event.Name && (waiter._clip.empty() || waiter._clip == event.Clip))
            woken.Add(waiter);
    });

    _listeners.Tell(event);
    while (!woken.IsEmpty())
        woken.First().Resume();
}

} // namespace engine
