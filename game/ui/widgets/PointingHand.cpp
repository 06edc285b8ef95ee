#include "ui/widgets/PointingHand.h"

#include "engine/Object.h"
#include "engine/animation/Skeleton.h"
#include "engine/graphics/Screen.h"
#include "engine/ui/CanvasGroup.h"

namespace game {

REGISTER_COMPONENT(PointingHand);

void PointingHand::TapAt(const Vec3& place)
{
    const bool isFarRight = place.x > 0.7f * Screen::Size().x;
    transform().SetLocalScale({isFarRight ? -1.0f : 1.0f, 1, 1});
    transform().SetPosition(place);
    if (!object().IsActive())
        _group.SetAlpha(0);
    object().SetActive(true);
    _hand.Play("tap", {.IsLooping = true});
    Tween::Kill(&_group);
    _group.FadeTo(1, 0.1s);
}

Tween PointingHand::Hide(Seconds fading)
{
    Tween::Kill(&_group);
    return _group.FadeTo(0, fading).OnComplete([this] { object().SetActive(false); });
}

} // namespace game
