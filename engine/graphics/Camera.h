#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"
#include "engine/tweens/Tween.h"

namespace engine {

struct CameraLink : Link {};

// Looks straight at the world from its object's position and shows the renderers of one object layer on the
// whole screen.
class Camera : public Component, public CameraLink {
public:
    // The enabled camera with the lowest depth that sees the layer, or null.
    static Camera* Seeing(ObjectLayer layer);
    static Camera* Main() { return Seeing(ObjectLayer::Default); }

    void OnEnable() override;
    void OnDisable() override;

    // Half the height that it sees, in world units.
    float Size() const { return _size; }
    void SetSize(float size) { _size = size; }
    Tween SizeTo(float size, Seconds duration, Ease ease = {});
    // Only the x of the shake's strength counts.
    Tween ShakeSize(const Tween::ShakeData& shake, Seconds duration);

    // The screen's width over its height.
    static float Aspect();
    // Visible area in world units.
    Rect View() const;

    // Pixels of the screen, y upwards.
    Vec2 ToScreen(const Vec3& world) const;
    Vec3 ToWorld(Vec2 screen) const;
    // Positions in View() lie between 0 and 1.
    Vec2 ToViewport(const Vec3& world) const;

    // Cameras with a higher depth draw over those with a lower one. Each camera needs a different depth,
    // because it also names the view in the DrawList.
    std::int16_t Depth() const { return _depth; }

    void Draw(DrawList& list) const;

private:
    float _size = field("size", 5.0f);
    ObjectLayer _layer = field("sees", ObjectLayer::Default);
    std::int16_t _depth = static_cast<std::int16_t>(static_cast<int>(field("depth", 0)));
};

} // namespace engine
