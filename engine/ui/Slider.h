#pragma once

#include "engine/container/Listeners.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

namespace engine {

// Shows a value between two others as a bar with a handle, which the player drags along the slider's
// rectangle.
class Slider : public RectComponent, public IPointerDown, public IDrag {
public:
    Listeners<float> Changed;

    void SetRange(float min, float max);

    float Value() const { return _value; }
    void SetValue(float value);
    // Sets the value without calling listeners.
    void ShowValue(float value);

    void OnPointerDown(PointerEvent& event) override { Follow(event); }
    void OnDrag(PointerEvent& event) override { Follow(event); }

private:
    void Awake() override { ShowValue(_value); }
    void Follow(const PointerEvent& event);

    float _min = field("min", 0.0f);
    float _max = field("max", 1.0f);
    float _value = field("value", 0.0f);
    bool _isWhole = field("wholeNumbers", false);
    // Their anchors follow the value: the bar's end, the handle's place.
    RectTransform* _fill = field("fill");
    RectTransform* _handle = field("handle");
};

} // namespace engine
