#pragma once

#include "engine/scene/Component.h"
#include "engine/tweens/Tween.h"

#include <glm/mat4x4.hpp>

namespace engine {

// The pose that stays the same when the parent changes.
enum class Placement { KeepWorld, KeepLocal };

// The place of an object in the tree and its pose relative to the parent. Every object has one. World units
// in the world, screen pixels under a canvas; angles in degrees, counterclockwise.
class Transform : public Component {
public:
    ~Transform() override;

    Transform* Parent() const { return _parent; }
    // Becomes the parent's last child, or a root where the parent is null.
    void SetParent(Transform* parent, Placement placement = Placement::KeepWorld);
    int ChildCount() const { return static_cast<int>(_children.size()); }
    Transform& Child(int index) const { return *_children[static_cast<std::size_t>(index)]; }
    const std::vector<Transform*>& Children() const { return _children; }
    int SiblingIndex() const;
    // An index beyond the last one makes this the last child.
    void SetSiblingIndex(int index);
    bool IsWithin(const Transform& other) const;
    // A child, or a child's child, by its path: "panel/title".
    Transform* Find(std::string_view path) const;

    const Vec3& LocalPosition() const { return _position; }
    const Vec3& LocalScale() const { return _scale; }
    // Degrees about x, y and z, also beyond 360.
    const Vec3& LocalAngles() const { return _angles; }
    void SetLocalPosition(const Vec3& position);
    void SetLocalScale(const Vec3& scale);
    void SetLocalScale(float scale) { SetLocalScale(Vec3(scale, scale, 1)); }
    void SetLocalAngles(const Vec3& angles);

    Vec3 Position() const;
    void SetPosition(const Vec3& position);
    // Degrees about z.
    float Rotation() const;
    void SetRotation(float degrees);
    Vec3 WorldScale() const;

    const glm::mat4& ToWorld() const;
    Vec3 ToWorld(const Vec3& local) const;
    Vec3 ToLocal(const Vec3& world) const;

    // Tweens in world space.
    Tween MoveTo(const Vec3& position, Seconds duration, Ease ease = {});
    Tween MoveXTo(float x, Seconds duration, Ease ease = {});
    Tween MoveYTo(float y, Seconds duration, Ease ease = {});
    // The short way round.
    Tween RotateTo(float degrees, Seconds duration, Ease ease = {});
    // Through all points on a curve, at an even speed.
    Tween MoveAlong(std::span<const Vec3> points, Seconds duration, Ease ease = {});
    // Tweens in the parent's space.
    Tween LocalMoveTo(const Vec3& position, Seconds duration, Ease ease = {});
    Tween LocalMoveXTo(float x, Seconds duration, Ease ease = {});
    Tween LocalMoveYTo(float y, Seconds duration, Ease ease = {});
    Tween LocalRotateTo(const Vec3& angles, Seconds duration, Ease ease = {});
    // Turns by this angle from where it is, also by more than a full circle.
    Tween RotateBy(float degrees, Seconds duration, Ease ease = {});
    Tween ScaleTo(float scale, Seconds duration, Ease ease = {});
    Tween ScaleTo(const Vec3& scale, Seconds duration, Ease ease = {});
    Tween ScaleXTo(float x, Seconds duration, Ease ease = {});
    Tween ScaleYTo(float y, Seconds duration, Ease ease = {});
    Tween PunchScale(const Vec3& amount, Seconds duration, int vibrato = 10, float elasticity = 1);
    Tween ShakePosition(const Tween::ShakeData& shake, Seconds duration);

protected:
    // Changes how the object looks without changing its pose.
    virtual void Deform(glm::mat4& /*toWorld*/) const {}
    // Called when the transform has another parent.
    virtual void OnParentChanged(Placement) {}
    // Called when children came, went or changed places.
    virtual void OnChildrenChanged() {}
    void Changed();

private:
    glm::mat4 ToParent() const;
    glm::mat4 Pose() const;
    void SetPose(const glm::mat4& world);
    void Leave();

    Transform* _parent = nullptr;
    std::vector<Transform*> _children;
    Vec3 _position = field("position", Vec3(0));
    // Most things only turn in their plane, for which "rotation" is enough.
    Vec3 _angles = field("angles", Vec3(0, 0, static_cast<float>(field("rotation", 0.0f))));
    Vec3 _scale = field("scale", Vec3(1));
    mutable glm::mat4 _toWorld{1};
    mutable bool _isCurrent = false;
};

} // namespace engine
