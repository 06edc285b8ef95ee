#pragma once

#include "engine/tweens/Tween.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

struct ApplicationFocusChangedSignal;

// The hand of a clock icon. It turns a step every second while a countdown runs beside it.
class ClockWidget : public RectComponent {
public:
    // Turns the hand back to twelve, where it stays.
    Tween ResetRotation();

private:
    void Start() override;

    void OnTimeTicked();
    void OnApplicationFocusChanged(const ApplicationFocusChangedSignal& signal);

    SignalBus& _bus = inject;

    Transform& _hand = field("hand");
    Seconds _duration = field("duration", 0.25s);
    float _degreesPerTurn = field("degreesPerTurn", -90.0f);
};

} // namespace game
