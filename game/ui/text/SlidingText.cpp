/*
 * Shows one message at a time in a label that is used again and again. Each signal stops the
 * tweens of the last message, places the new text and starts a fade in, a delayed fade out and a
 * rise, whose end switches the label off.
 */
#include "ui/text/SlidingText.h"

#include "app/Signals.h"
#include "engine/container/SignalBus.h"
#include "engine/graphics/Camera.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"

#include <algorithm>
#include <cmath>

namespace game {

REGISTER_COMPONENT(SlidingText);

namespace {

constexpr float Rise = 50;

} // namespace

void SlidingText::Awake()
{
    _bus.Subscribe(this, &SlidingText::OnShow);
}

void SlidingText::OnShow(const ShowSlidingTextSignal& signal)
{
    RectTransform& rectangle = _label.Rectangle();
    // A rise left over from the last message would go on moving the label and switch it off in the
    // middle of the new one.
    Tween::Kill(&_label);
    Tween::Kill(&rectangle);

    // Set before PlaceOf(), which measures the text.
    _label.SetTerm(signal.TextId);
    rectangle.SetAnchoredPosition(PlaceOf(signal.WorldPos));
    _label.SetAlpha(0);
    _label.object().SetActive(true);

    _label.FadeTo(1, 0.1s, Ease::OutExpo);
    // The text is gone after 1.3s, before the rise ends at 1.7s.
    _label.FadeTo(0, 0.3s).SetDelay(1s);
    rectangle.AnchoredMoveYTo(rectangle.AnchoredPosition().y + Rise, 1.7s, Ease::OutExpo).OnComplete([this] {
        _label.object().SetActive(false);
    });
}

Vec2 SlidingText::PlaceOf(const Vec3& position) const
{
    const Camera* camera = Camera::Main();
    Vec2 place = camera != nullptr ? Rectangle().FromScreen(camera->ToScreen(position)) : Vec2(0);
    // A text that would stick out ends just inside the edge.
    const float width = std::min(_label.PreferredWidth(), _label.Rectangle().Size().x);
    // Example: in a width of 200, a text 60 wide at x = 90 would reach 120, beyond 100. It moves
    // to 100 - 36 = 64 and ends at 94.
    const float half = Rectangle().Size().x / 2;
    if (std::abs(place.x) + width / 2 > half)
        place.x = std::copysign(half - 0.6f * width, place.x);
    return place;
}

} // namespace game
