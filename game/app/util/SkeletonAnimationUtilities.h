#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/tasks/Task.h"

#include <functional>

namespace game {

using namespace engine;

// Plays a clip and goes on when it raises the event, not when it ends.
//     co_await PlayUntilEvent(_chef, "throw", _released);
inline AnimationEvents::Waiter PlayUntilEvent(Skeleton& skeleton, std::string_view clip,
                                              const AwaitedEvent& event, const PlayData& how = {})
{
    return skeleton.Raised(event, skeleton.Play(clip, how).Name());
}

// Ends when the clip has run once or its skeleton is destroyed. Use it as the result of a component's
// function whose callers await the animation: a coroutine of the component would vanish with the component,
// and the callers would wait for ever.
Task<> UntilPlayed(Handle<TrackEntry> clip);

// Calls back once, when any clip raises the event next.
void OnAnimationEventFired(Skeleton& skeleton, const AwaitedEvent& event, std::function<void()> call);

} // namespace game
