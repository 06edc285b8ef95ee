/*
 * Turns enabled cameras into views of the DrawList. Enabling puts a camera into a shared list,
 * which Seeing() searches and the function attached to the Screen goes through to draw. View() is
 * the base of both the conversions between world and screen and the choice of renderers to draw.
 */
#include "engine/graphics/Camera.h"

#include "engine/animation/Property.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Transform.h"

#include <glm/gtc/matrix_transform.hpp>

namespace engine {

REGISTER_COMPONENT(Camera);

static const Property size = property<&Camera::Size, &Camera::SetSize>("size");

namespace {

// Never destroyed: static containers may end their components after it would.
List<Camera, CameraLink>& Enabled()
{
    static auto& cameras = *new List<Camera, CameraLink>;
    return cameras;
}

bool Overlap(const Rect& a, const Rect& b)
{
    // Areas that only touch count as overlapping.
    return a.Min.x <= b.Max.x && a.Max.x >= b.Min.x && a.Min.y <= b.Max.y && a.Max.y >= b.Min.y;
}

} // namespace

Camera* Camera::Seeing(ObjectLayer layer)
{
    Camera* lowest = nullptr;
    Enabled().ForEach([&](Camera& camera) {
        // Of cameras with the same depth, the one met first is kept.
        if (camera._layer == layer && (lowest == nullptr || camera._depth < lowest->_depth))
            lowest = &camera;
    });
    return lowest;
}

void Camera::OnEnable()
{
    Enabled().Add(*this);
}

void Camera::OnDisable()
{
    CameraLink::Leave();
}

Tween Camera::SizeTo(float to, Seconds duration, Ease ease)
{
    return Tween::To(this, engine::size, Vec4(to), duration, ease);
}

Tween Camera::ShakeSize(const Tween::ShakeData& shake, Seconds duration)
{
    return Tween::Shake(this, engine::size, shake, duration);
}

float Camera::Aspect()
{
    return Screen::Size().x / Screen::Size().y;
}

Rect Camera::View() const
{
    const Vec2 center(transform().Position());
    // A size of 5 on a screen of 1920x1080 gives a half width of 8.89, so about 17.8 by 10 units
    // are seen.
    const Vec2 half(_size * Aspect(), _size);
    return {center - half, center + half};
}

Vec2 Camera::ToViewport(const Vec3& world) const
{
    const Rect view = View();
    return (Vec2(world) - view.Min) / view.Size();
}

Vec2 Camera::ToScreen(const Vec3& world) const
{
    return ToViewport(world) * Screen::Size();
}

// Undoes ToScreen() for x and y. The depth is lost there, so z is 0.
Vec3 Camera::ToWorld(Vec2 screen) const
{
    const Rect view = View();
    return Vec3(view.Min + screen / Screen::Size() * view.Size(), 0);
}

void Camera::Draw(DrawList& list) const
{
    const Rect view = View();
    // The view's number is the depth, and the renderers get the same number below. The two must
    // agree for FindView() to find the projection.
    list.SetView(_depth, glm::ortho(view.Min.x, view.Max.x, view.Min.y, view.Max.y));
    Renderer::Enabled().ForEach([&](Renderer& renderer) {
        if (renderer.object().Layer() == _layer && Overlap(renderer.Bounds(), view))
            renderer.Draw(list, _depth);
    });
}

// Runs before main(). It is only a hook: the list of cameras is made when it is first used, so the
// order of static objects doesn't matter.
[[maybe_unused]] static const bool isAttached = Screen::AttachSource(
    [](DrawList& list) { Enabled().ForEach([&](const Camera& camera) { camera.Draw(list); }); });

} // namespace engine
