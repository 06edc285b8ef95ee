/*
 * Coroutines that wait for a clip or an event of a skeleton.
 */
#include "app/util/SkeletonAnimationUtilities.h"

namespace game {

namespace {

Task<> CallAtNext(Skeleton& skeleton, AwaitedEvent event, std::function<void()> call)
{
    // The reference can't tell whether the skeleton was destroyed during the wait, but the handle
    // can.
    const Handle<Skeleton> present = skeleton;
    co_await skeleton.Raised(event);
    if (present)
        call();
}

} // namespace

Task<> UntilPlayed(Handle<TrackEntry> clip)
{
    // An empty handle ends the task at once.
    if (clip)
        co_await *clip;
}

void OnAnimationEventFired(Skeleton& skeleton, const AwaitedEvent& event, std::function<void()> call)
{
    Launch(CallAtNext(skeleton, event, std::move(call)));
}

} // namespace game
