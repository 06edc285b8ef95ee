#include "engine/animation/AnimationEvents.h"

#include "engine/Object.h"

namespace engine {

void AnimationEvents::Raise(const AnimationEvent& event)
{
    // Taken out before anybody hears of it: who goes on may wait for the next one, or destroy this.
    List<Waiter, SourceLink> woken;
    _waiters.ForEach([&](Waiter& waiter) {
        if (waiter._name == event.Name && (waiter._clip.empty() || waiter._clip == event.Clip))
            woken.Add(waiter);
    });

    const std::shared_ptr<Listeners> listeners = _listeners;
    if (listeners->Hearing == 0)
        std::erase_if(listeners->All, [](const auto& listener) { return !listener->Owner; });
    ++listeners->Hearing;
    for (std::size_t i = 0, count = listeners->All.size(); i < count; ++i) {
        const Listener& listener = *listeners->All[i];
        const Component* owner = listener.Owner.Get();
        if (owner == nullptr || owner->object().container().IsClosed())
            continue;
        const Container::Running running(&owner->object().container());
        listener.Hear(event);
    }
    --listeners->Hearing;

    while (!woken.IsEmpty())
        woken.First().Resume();
}

} // namespace engine
