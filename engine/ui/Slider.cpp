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
    _value = std::clamp(_isWhole ? std::round(value) : value, _min, std::max(_min, _max));
    const float part = _max > _min ? (_value - _min) / (_max - _min) : 0;
    const int axis = _direction == SliderDirection::LeftToRight ? 0 : 1;
    if (_fill != nullptr) {
        Vec2 end = _fill->AnchorMax();
        end[axis] = part;
        _fill->SetAnchors(_fill->AnchorMin(), end);
    }
    if (_handle != nullptr) {
        Vec2 min = _handle->AnchorMin(), max = _handle->AnchorMax();
        min[axis] = max[axis] = part;
        _handle->SetAnchors(min, max);
    }
}

void Slider::Follow(const PointerEvent& event)
{
    if (!_isInteractable || !CanvasGroup::IsInteractable(Rectangle()))
        return;
    const Rect bar = Rectangle().LocalRect();
    const Vec2 part = (Rectangle().FromScreen(event.Position) - bar.Min) / bar.Size();
    SetValue(_min + (_max - _min) * (_direction == SliderDirection::LeftToRight ? part.x : part.y));
}

} // namespace engine
