#pragma once

#include "engine/Component.h"
#include "engine/Object.h"
#include "engine/Tween.h"
#include "engine/graphics/DrawList.h"

namespace engine {

class Renderer;

struct CameraLink : Link {};

// Looks straight at the world from its object's position and shows the renderers of one object layer on the
// whole screen.
class Camera : public Component, public CameraLink {
public:
    // The lowest enabled one that sees the layer, or null.
    static Camera* Seeing(ObjectLayer layer);
    static Camera* Main() { return Seeing(ObjectLayer::Default); }

    void OnEnable() override;
    void OnDisable() override;

    // Half the height that it sees, in world units.
    float Size() const { return _size; }
    void SetSize(float size) { _size = size; }
    Tween SizeTo(float size, Seconds duration, Ease ease = {});
    // By the strength's x.
    Tween ShakeSize(const Tween::ShakeData& shake, Seconds duration);

    // The screen's width over its height.
    static float Aspect();
    // What it sees, in world units.
    Rect View() const;

    // Pixels of the screen, y upwards.
    Vec2 ToScreen(const Vec3& world) const;
    Vec3 ToWorld(Vec2 screen) const;
    // From 0 to 1, for what it sees.
    Vec2 ToViewport(const Vec3& world) const;

    bool Sees(const Renderer& renderer) const;

    // The view in which the things are drawn that it sees: higher ones lie above. Each camera has its own.
    std::int16_t Depth() const { return _depth; }

    // All that it sees.
    void Draw(DrawList& list) const;

private:
    float _size = field("size", 5.0f);
    ObjectLayer _layer = field("sees", ObjectLayer::Default);
    std::int16_t _depth = static_cast<std::int16_t>(static_cast<int>(field("depth", 0)));
};

} // namespace engine
