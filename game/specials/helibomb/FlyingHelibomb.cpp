#include "specials/helibomb/FlyingHelibomb.h"

#include "engine/Time.h"

#include <algorithm>
#include <cmath>

namespace game {

REGISTER_COMPONENT(FlyingHelibomb, Effect);

namespace {

// Degrees for each cell a second to the side.
constexpr float lean = -1.6f;
constexpr float mostLean = 22;
// The part of the old angle that is left after a second, so that the helibomb leans gradually.
constexpr float inertia = 0.0005f;

} // namespace

void FlyingHelibomb::Show(Vec2 position, float height)
{
    transform().SetPosition(Vec3(position, 0));
    _body.SetLocalScale(std::lerp(1.0f, _highestScale, height));
    _shadow.SetLocalPosition(Vec3(_shadowDistance * height, 0));

    if (Time::Delta() <= Seconds(0))
        return;
    const float speed = (position.x - _lastPosition.x) / Time::Delta().count();
    const float angle = std::clamp(speed * lean, -mostLean, mostLean);
    _body.SetRotation(std::lerp(angle, _body.Rotation(), std::pow(inertia, Time::Delta().count())));
    _lastPosition = position;
}

void FlyingHelibomb::Reset()
{
    Effect::Reset();
    _body.SetRotation(0);
}

} // namespace game
