#include "ui/widgets/PointingHand.h"

#include "engine/animation/Skeleton.h"
#include "engine/graphics/Screen.h"
#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"

namespace game {

REGISTER_COMPONENT(PointingHand);

namespace {

constexpr float TappingAngle = 30;

std::string_view ClipFor(Vec2 direction)
{
    if (direction.x != 0)
        return direction.x > 0 ? "swipe_right" : "swipe_left";
    return direction.y > 0 ? "swipe_up" : direction.y < 0 ? "swipe_down" : "tap";
}

} // namespace

void PointingHand::ShowMove(const Vec3& place, Vec2 direction, Times times)
{
    const bool isFarRight = place.x > 0.7f * Screen::Size().x;
    transform().SetLocalScale({isFarRight ? -1.0f : 1.0f, 1, 1});
    transform().SetPosition(place);
    // A tapping hand comes from the side, where it covers less.
    _hand.transform().SetLocalAngles({0, 0, direction == Vec2(0) ? TappingAngle : 0});
    if (!object().IsActive())
        _group.SetAlpha(0);
    object().SetActive(true);
    // A hand that comes from the left is the mirrored one, so its clip points the other way.
    _hand.Play(ClipFor(isFarRight ? Vec2(-direction.x, direction.y) : direction),
               {.IsLooping = times == Times::Endless});
    Tween::Kill(&_group);
    _group.FadeTo(1, 0.1s);
}

Tween PointingHand::Hide(Seconds fading)
{
    Tween::Kill(&_group);
    return _group.FadeTo(0, fading).OnComplete([this] { object().SetActive(false); });
}

} // namespace game
