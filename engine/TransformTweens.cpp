/*
 * Defines three properties of a Transform, its local position, angles and scale, each made from a
 * getter, a setter and a name.
 */
#include "engine/Transform.h"

#include "engine/animation/Property.h"

namespace engine {

namespace {

const Property position = property<&Transform::LocalPosition, &Transform::SetLocalPosition>("position");
const Property angles = property<&Transform::LocalAngles, &Transform::SetLocalAngles>("angles");
const Property scale =
    property<&Transform::LocalScale, [](Transform& it, const Vec3& value) { it.SetLocalScale(value); }>(
        "scale");

} // namespace

} // namespace engine
