#include "ui/widgets/ClockWidget.h"

#include "app/Signals.h"
#include "engine/container/SignalBus.h"

namespace game {

REGISTER_COMPONENT(ClockWidget);

void ClockWidget::Start()
{
    _bus.Subscribe<TimeTickedSignal>(this, &ClockWidget::OnTimeTicked);
    _bus.Subscribe(this, &ClockWidget::OnApplicationFocusChanged);
}

Tween ClockWidget::ResetRotation()
{
    _bus.Unsubscribe(this);
    Tween::Kill(&_hand);
    return _hand.RotateTo(0, _duration);
}

void ClockWidget::OnTimeTicked()
{
    _hand.RotateBy(_degreesPerTurn, _duration);
}

void ClockWidget::OnApplicationFocusChanged(const ApplicationFocusChangedSignal& signal)
{
    if (!signal.IsFocused)
        return;

    // The seconds spent in the background are not played: the hand starts again from twelve.
    Tween::Kill(&_hand);
    _hand.SetRotation(0);
}

} // namespace game
