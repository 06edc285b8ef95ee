#pragma once

#include "engine/container/Listeners.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

namespace engine {

enum class SliderDirection { LeftToRight, BottomToTop };

// Shows a value between two others as a bar with a handle, which the player drags along the slider's
// rectangle.
class Slider : public RectComponent, public IPointerDown, public IDrag {
public:
    Listeners<float> Changed;

    float Min() const { return _min; }
    float Max() const { return _max; }
    void SetRange(float min, float max);

    float Value() const { return _value; }
    void SetValue(float value);
    // Sets the value without calling listeners.
    void ShowValue(float value);

    // If false, the player can't move the slider.
    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool isInteractable) { _isInteractable = isInteractable; }

    void OnPointerDown(PointerEvent& event) override { Follow(event); }
    void OnDrag(PointerEvent& event) override { Follow(event); }

private:
    void Awake() override { ShowValue(_value); }
    void Follow(const PointerEvent& event);

    float _min = field("min", 0.0f);
    float _max = field("max", 1.0f);
    float _value = field("value", 0.0f);
    bool _isWhole = field("wholeNumbers", false);
    bool _isInteractable = field("interactable", true);
    SliderDirection _direction = field("direction", SliderDirection::LeftToRight);
    // Their anchors follow the value: the bar's end, the handle's place.
    RectTransform* _fill = field("fill");
    RectTransform* _handle = field("handle");
};

} // namespace engine
