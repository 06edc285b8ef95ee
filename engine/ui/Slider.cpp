/*
 * Keeps a value within a range and shows it through the anchors of the bar and the handle. A touch
 * or drag becomes a fraction of the rectangle's width, then a value for SetValue, which tells
 * Changed only if the rounded and clamped result is a new one.
 */
#include "engine/ui/Slider.h"

#include "engine/animation/Property.h"
#include "engine/ui/CanvasGroup.h"

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(Slider);

static const Property value = property<&Slider::Value, &Slider::SetValue>("value");

void Slider::SetRange(float min, float max)
{
    _min = min;
    _max = max;
    // The new range can push the value to another place, and listeners hear of that.
    SetValue(_value);
}

void Slider::SetValue(float value)
{
    const float before = _value;
    ShowValue(value);
    if (_value != before)
        Changed.Tell(_value);
}

void Slider::ShowValue(float value)
{
    // Rounding comes first, so a limit that isn't whole still holds. The inner max keeps the
    // limits in order, which std::clamp requires.
    _value = std::clamp(_isWhole ? std::round(value) : value, _min, std::max(_min, _max));
    // 3 between 2 and 6 gives 0.25. An empty range gives 0 instead of a division by zero.
    const float part = _max > _min ? (_value - _min) / (_max - _min) : 0;
    if (_fill != nullptr)
        _fill->SetAnchors(_fill->AnchorMin(), {part, _fill->AnchorMax().y});
    if (_handle != nullptr)
        _handle->SetAnchors({part, _handle->AnchorMin().y}, {part, _handle->AnchorMax().y});
}

void Slider::Follow(const PointerEvent& event)
{
    if (!CanvasGroup::IsInteractable(Rectangle()))
        return;
    const Rect bar = Rectangle().LocalRect();
    const float part = (Rectangle().FromScreen(event.Position).x - bar.Min.x) / bar.Size().x;
    SetValue(_min + (_max - _min) * part);
}

} // namespace engine
