/*
 * Keeps the tree of transforms and works out where each one stands in the world. ToParent() builds
 * a matrix from the local position, angles and scale, Pose() puts the parent's world matrix before
 * it, and ToWorld() stores the result until Changed() marks it as outdated. Whatever alters a
 * local value or the parent must therefore end in Changed(), which reaches the children as well.
 * SetPose() goes the opposite way, from a world matrix back to local values.
 */
#include "engine/scene/Transform.h"

#include "engine/scene/Object.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_inverse.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <optional>
#include <utility>

namespace engine {

REGISTER_COMPONENT(Transform);

namespace {

// The rotation about the x and y axes, which turns things out of the screen's plane.
glm::mat4 Tilt(const Vec3& angles)
{
    // Turns about x first and then about y, since the rightmost matrix acts first.
    return glm::rotate(glm::rotate(glm::mat4(1), glm::radians(angles.y), Vec3(0, 1, 0)),
                       glm::radians(angles.x), Vec3(1, 0, 0));
}

// Takes a z scale of 0 as 1, since it doesn't matter in 2D. With an x or y scale of 0 there is no inverse.
std::optional<glm::mat4> Inverse(glm::mat4 matrix)
{
    if (Vec3(matrix[2]) == Vec3(0))
        matrix[2].z = 1;
    if (glm::determinant(glm::mat3(matrix)) == 0)
        return std::nullopt;
    return glm::affineInverse(matrix);
}

} // namespace

Transform::~Transform()
{
    // Otherwise the parent would keep a pointer to a transform that is gone.
    Leave();
}

void Transform::Leave()
{
    if (_parent == nullptr)
        return;
    std::erase(_parent->_children, this);
    // The parent is cleared before the call, so OnChildrenChanged() finds both sides already
    // separated.
    std::exchange(_parent, nullptr)->OnChildrenChanged();
}

void Transform::SetParent(Transform* parent, Placement placement)
{
    if (parent == _parent)
        return;
    // Has to be taken while the old parent is still set. It is Pose() and not ToWorld(), as the
    // latter includes this transform's own Deform().
    const glm::mat4 pose = Pose();

    Leave();
    _parent = parent;
    if (parent != nullptr) {
        parent->_children.push_back(this);
        parent->OnChildrenChanged();
    }
    Changed();
    OnParentChanged(placement);

    if (placement == Placement::KeepWorld)
        SetPose(pose);
    if (object()._isAwake)
        object().UpdateActiveInTree();
}

// Finds the position, angles and scale that give this matrix. What is mirrored along x or turned out of the
// screen stays so.
void Transform::SetPose(const glm::mat4& world)
{
    // Under a parent with an x or y scale of 0 no local values could give the pose, so the old
    // ones stay.
    const auto toParent = _parent != nullptr ? Inverse(_parent->ToWorld()) : glm::mat4(1);
    if (!toParent)
        return;
    const glm::mat4 local = *toParent * world;
    // The transpose of a rotation is its inverse. This takes the tilt off and leaves the turn
    // about z with the scale.
    const glm::mat3 flat = glm::transpose(glm::mat3(Tilt(_angles))) * glm::mat3(local);

    // A matrix mirrored along x equals one mirrored along y and turned by 180 degrees, so the
    // present sign of the x scale decides. If the axes are still mirrored after that, y gets the
    // minus.
    const float mirror = _scale.x < 0 ? -1.0f : 1.0f;
    const Vec2 right = Vec2(flat[0]) * mirror, up = Vec2(flat[1]);
    const float side = right.x * up.y < right.y * up.x ? -1.0f : 1.0f;
    // Takes the shortest way from the present angle, which may lie beyond a full turn: from 370 to
    // a direction of 20 degrees it adds 10 and gives 380. An x axis of length 0 has no direction,
    // so the angle stays.
    if (right != Vec2(0))
        _angles.z += std::remainder(glm::degrees(std::atan2(right.y, right.x)) - _angles.z, 360.0f);
    _scale = {mirror * glm::length(flat[0]), side * glm::length(flat[1]), glm::length(flat[2])};
    // Comes last, because its Changed() also covers the angles and scale written directly above.
    SetLocalPosition(Vec3(local[3]));
}

int Transform::SiblingIndex() const
{
    if (_parent == nullptr)
        return 0;
    return static_cast<int>(std::ranges::find(_parent->_children, this) - _parent->_children.begin());
}

void Transform::SetSiblingIndex(int index)
{
    if (_parent == nullptr)
        return;
    auto& siblings = _parent->_children;
    std::erase(siblings, this);
    // The index counts without this transform: moving a in [a, b, c] to 2 leaves [b, c] and
    // inserts at the end. Numbers out of range go to the nearest end.
    siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
    _parent->OnChildrenChanged();
}

// A transform counts as within itself.
bool Transform::IsWithin(const Transform& other) const
{
    for (const Transform* transform = this; transform != nullptr; transform = transform->_parent)
        if (transform == &other)
            return true;
    return false;
}

// Follows the path child by child: "face/hand" looks for "face" here and for "hand" in it. Of
// several children with one name only the first is searched.
Transform* Transform::Find(std::string_view path) const
{
    const std::size_t slash = path.find('/');
    for (Transform* child : _children)
        if (child->object().Name() == path.substr(0, slash))
            return slash == std::string_view::npos ? child : child->Find(path.substr(slash + 1));
    return nullptr;
}

void Transform::SetLocalPosition(const Vec3& position)
{
    _position = position;
    Changed();
}

void Transform::SetLocalScale(const Vec3& scale)
{
    _scale = scale;
    Changed();
}

void Transform::SetLocalAngles(const Vec3& angles)
{
    _angles = angles;
    Changed();
}

Vec3 Transform::Position() const
{
    return Vec3(ToWorld()[3]);
}

void Transform::SetPosition(const Vec3& position)
{
    // If the parent can't be inverted, ToLocal() gives 0 and this lands on the parent's origin.
    SetLocalPosition(_parent != nullptr ? _parent->ToLocal(position) : position);
}

float Transform::Rotation() const
{
    const Vec4& right = ToWorld()[0];
    // Reads the direction of the x axis, so a negative x scale shows up as a turn by 180 degrees.
    return glm::degrees(std::atan2(right.y, right.x));
}

void Transform::SetRotation(float degrees)
{
    SetLocalAngles({_angles.x, _angles.y, _parent != nullptr ? degrees - _parent->Rotation() : degrees});
}

Vec3 Transform::WorldScale() const
{
    const glm::mat4& matrix = ToWorld();
    // Lengths have no sign: a scale of -2 reads as 2.
    return {glm::length(Vec3(matrix[0])), glm::length(Vec3(matrix[1])), glm::length(Vec3(matrix[2]))};
}

glm::mat4 Transform::Pose() const
{
    return _parent != nullptr ? _parent->ToWorld() * ToParent() : ToParent();
}

const glm::mat4& Transform::ToWorld() const
{
    // Pose() brings the parents up to date before this one, which is what lets Changed() stop
    // early.
    if (!_isCurrent) {
        _toWorld = Pose();
        Deform(_toWorld);
        _isCurrent = true;
    }
    return _toWorld;
}

Vec3 Transform::ToWorld(const Vec3& local) const
{
    return Vec3(ToWorld() * Vec4(local, 1));
}

Vec3 Transform::ToLocal(const Vec3& world) const
{
    const auto toLocal = Inverse(ToWorld());
    return toLocal ? Vec3(*toLocal * Vec4(world, 1)) : Vec3(0);
}

glm::mat4 Transform::ToParent() const
{
    const float angle = glm::radians(_angles.z);
    const float sine = std::sin(angle), cosine = std::cos(angle);
    glm::mat4 matrix{1};
    matrix[0] = Vec4(cosine, sine, 0, 0);
    matrix[1] = Vec4(-sine, cosine, 0, 0);
    // The tilt comes before the scale, so that the scale acts along the object's own axes.
    if (_angles.x != 0 || _angles.y != 0)
        matrix = Tilt(_angles) * matrix;
    matrix[0] *= _scale.x;
    matrix[1] *= _scale.y;
    matrix[2] *= _scale.z;
    matrix[3] = Vec4(_position, 1);
    return matrix;
}

// If this transform isn't current, its children aren't either, so the recursion can stop.
void Transform::Changed()
{
    if (!_isCurrent)
        return;
    _isCurrent = false;
    for (Transform* child : _children)
        child->Changed();
}

} // namespace engine
