#include "app/util/SkeletonAnimationUtilities.h"

namespace game {

namespace {

Task<> CallAtNext(Skeleton& skeleton, AwaitedEvent event, std::function<void()> call)
{
    co_await skeleton.Raised(event);
    call();
}

} // namespace

void OnAnimationEventFired(Skeleton& skeleton, const AwaitedEvent& event, std::function<void()> call)
{
    Launch(CallAtNext(skeleton, event, std::move(call)));
}

} // namespace game
