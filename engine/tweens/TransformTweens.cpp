/*
 * Gives Transform its tweens. Each method picks a property, which is a getter and a setter for
 * some part of the transform, and passes it with the transform and the goal to one of Tween's
 * functions. Goals travel as a Vec4 whose unused components are 0. The property decides whether a
 * tween works in world or local space and on a whole vector or one axis; the Tween function
 * decides how the goal is read, as an end, a change, a path or a swing.
 */
#include "engine/scene/Transform.h"

#include "engine/animation/Property.h"

namespace engine {

namespace {

const Property position = property<&Transform::LocalPosition, &Transform::SetLocalPosition>("position");
const Property angles = property<&Transform::LocalAngles, &Transform::SetLocalAngles>("angles");
const Property scale =
    property<&Transform::LocalScale, [](Transform& it, const Vec3& value) { it.SetLocalScale(value); }>(
        "scale");
// Only the angle around z. The setter reads x and y back and writes them unchanged.
const Property rotation = property<[](const Transform& it) { return it.LocalAngles().z; },
                                   [](Transform& it, float degrees) {
                                       it.SetLocalAngles({it.LocalAngles().x, it.LocalAngles().y, degrees});
                                   }>("rotation");

// Made without a name, unlike those above. They serve the methods below.
const Tween::Property worldPosition = property<&Transform::Position, &Transform::SetPosition>();
const Tween::Property worldRotation = property<&Transform::Rotation, &Transform::SetRotation>();

// One axis of a vector. The others may be tweened at the same time.
template <auto get, auto set, int axis> Tween::Property AxisOf()
{
    return property<[](const Transform& it) { return std::invoke(get, it)[axis]; },
                    [](Transform& it, float value) {
                        // Reads the vector anew at each write. A copy kept from the start would
                        // put the other axes back and undo a tween that runs on them, such as
                        // MoveYTo beside MoveXTo.
                        Vec3 vector = std::invoke(get, it);
                        vector[axis] = value;
                        std::invoke(set, it, vector);
                    }>();
}

// Is constexpr because AxisOf takes it as a template argument. std::invoke calls it in the same
// way as a member function.
constexpr auto setScale = [](Transform& it, const Vec3& value) { it.SetLocalScale(value); };

const Tween::Property worldX = AxisOf<&Transform::Position, &Transform::SetPosition, 0>();
const Tween::Property worldY = AxisOf<&Transform::Position, &Transform::SetPosition, 1>();
const Tween::Property localX = AxisOf<&Transform::LocalPosition, &Transform::SetLocalPosition, 0>();
const Tween::Property localY = AxisOf<&Transform::LocalPosition, &Transform::SetLocalPosition, 1>();
const Tween::Property scaleX = AxisOf<&Transform::LocalScale, setScale, 0>();
const Tween::Property scaleY = AxisOf<&Transform::LocalScale, setScale, 1>();

Vec4 Single(float value)
{
    // A single number goes into the first component.
    return {value, 0, 0, 0};
}

} // namespace

Tween Transform::MoveTo(const Vec3& to, Seconds duration, Ease ease)
{
    // Sets the world position, while LocalMoveTo sets the one relative to the parent.
    return Tween::To(this, worldPosition, Vec4(to, 0), duration, ease);
}

Tween Transform::MoveXTo(float x, Seconds duration, Ease ease)
{
    return Tween::To(this, worldX, Single(x), duration, ease);
}

Tween Transform::MoveYTo(float y, Seconds duration, Ease ease)
{
    return Tween::To(this, worldY, Single(y), duration, ease);
}

Tween Transform::MoveAlong(std::span<const Vec3> points, Seconds duration, Ease ease)
{
    // Along takes Vec4 points, so each one is widened. Their order is kept.
    std::vector<Vec4> path;
    for (const Vec3& point : points)
        path.emplace_back(point, 0);
    return Tween::Along(this, worldPosition, path, duration, ease);
}

Tween Transform::RotateTo(float degrees, Seconds duration, Ease ease)
{
    // Turns the world rotation towards one angle, where LocalRotateTo takes a goal for all three
    // local angles.
    return Tween::Turn(this, worldRotation, degrees, duration, ease);
}

Tween Transform::LocalMoveTo(const Vec3& to, Seconds duration, Ease ease)
{
    return Tween::To(this, position, Vec4(to, 0), duration, ease);
}

Tween Transform::LocalMoveXTo(float x, Seconds duration, Ease ease)
{
    return Tween::To(this, localX, Single(x), duration, ease);
}

Tween Transform::LocalMoveYTo(float y, Seconds duration, Ease ease)
{
    return Tween::To(this, localY, Single(y), duration, ease);
}

Tween Transform::LocalRotateTo(const Vec3& to, Seconds duration, Ease ease)
{
    return Tween::To(this, angles, Vec4(to, 0), duration, ease);
}

Tween Transform::RotateBy(float degrees, Seconds duration, Ease ease)
{
    // The degrees are a change and not a goal: 90 asks for a quarter turn from wherever the object
    // is.
    return Tween::By(this, rotation, Single(degrees), duration, ease);
}

Tween Transform::ScaleTo(float to, Seconds duration, Ease ease)
{
    // Scales the plane only. ScaleTo(2) heads for (2, 2, 1), so z goes to 1 whatever it was
    // before.
    return ScaleTo(Vec3(to, to, 1), duration, ease);
}

Tween Transform::ScaleTo(const Vec3& to, Seconds duration, Ease ease)
{
    return Tween::To(this, scale, Vec4(to, 0), duration, ease);
}

Tween Transform::ScaleXTo(float x, Seconds duration, Ease ease)
{
    // Leaves y and z to other tweens, so ScaleXTo and ScaleYTo can run together with different
    // eases.
    return Tween::To(this, scaleX, Single(x), duration, ease);
}

Tween Transform::ScaleYTo(float y, Seconds duration, Ease ease)
{
    return Tween::To(this, scaleY, Single(y), duration, ease);
}

Tween Transform::PunchScale(const Vec3& amount, Seconds duration, int vibrato, float elasticity)
{
    // The amount is in units of scale for each axis, so a z of 0 leaves the depth out. There is no
    // ease to choose, only the number and the strength of the swings.
    return Tween::Punch(this, scale, Vec4(amount, 0), duration, vibrato, elasticity);
}

Tween Transform::ShakePosition(const Tween::ShakeData& shake, Seconds duration)
{
    // Works on the local position, so the object still follows its parent while it shakes. No ease
    // is passed, as Tween::Shake sets its own.
    return Tween::Shake(this, position, shake, duration);
}

} // namespace engine
