#include "app/util/TweenExtensions.h"

namespace game {

Tween TweenScaleFromPivot(Transform& target, const Vec3& newScale, const Vec3& pivot, Seconds duration,
                          Ease ease)
{
    // The way from the pivot grows as the scale does, so both go by the same curve.
    const Vec3 scale = target.LocalScale();
    Vec3 end = pivot;
    for (int axis = 0; axis < 3; ++axis)
        if (scale[axis] != 0)
            end[axis] += (target.LocalPosition()[axis] - pivot[axis]) * newScale[axis] / scale[axis];
    return target.ScaleTo(newScale, duration, ease).With(target.LocalMoveTo(end, duration, ease));
}

} // namespace game
