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

Tween TweenItemMaterial(SpriteRenderer& sprite, const Glow& end, Seconds duration, Ease ease)
{
    // `part` has the values of the end times the progress, and the progress itself.
    static constexpr Tween::Property towardsEnd{
        .Read = [](void*) { return Vec4(0); },
        .Write =
            [](void* target, const Vec4& part) {
                auto& changed = *static_cast<SpriteRenderer*>(target);
                const Glow& now = changed.glow();
                const float rest = 1 - part.w;
                changed.SetGlow({.Brightness = now.Brightness * rest + part.x,
                                 .Saturation = now.Saturation * rest + part.y,
                                 .Contrast = now.Contrast * rest + part.z});
            },
    };
    return Tween::To(&sprite, towardsEnd, {end.Brightness, end.Saturation, end.Contrast, 1}, duration, ease)
        .SetTarget(&sprite.glow());
}

} // namespace game
