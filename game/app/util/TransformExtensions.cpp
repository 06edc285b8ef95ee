/*
 * Rescales a transform about a fixed point in one step, and moves a transform frame by frame along
 * a parabola until it drops below a fixed height.
 */
#include "app/util/TransformExtensions.h"

#include "engine/Frame.h"
#include "engine/Time.h"

namespace game {

void ScaleFromPivot(Transform& target, const Vec3& pivot, const Vec3& newScale)
{
    // Taken before the scale is set, because the new position needs the old scale. No axis of it
    // may be 0.
    const Vec3 ratio = newScale / target.LocalScale();
    target.SetLocalScale(newScale);
    target.SetLocalPosition(pivot + (target.LocalPosition() - pivot) * ratio);
}

Task<> SimulateProjectileThrow(Transform& target, Vec3 velocity, std::function<void()> onFallen,
                               float acceleration)
{
    // Far below the board.
    constexpr float Ground = -40;
    const Vec3 start = target.Position();
    for (float time = Time::Delta().count();; time += Time::Delta().count()) {
        // Worked out from the start each time, so frame lengths don't add up errors. velocity.z is
        // ignored.
        target.SetPosition(start +
                           Vec3(velocity.x * time, velocity.y * time + acceleration / 2 * time * time, 0));
        if (target.Position().y < Ground)
            break;
        co_await NextFrame();
    }
    if (onFallen)
        onFallen();
}

} // namespace game
