/*
 * Stops the container itself, then cancels the deferred calls and timers that belong to it.
 */
#include "app/time/AwaitAndTimersStopper.h"

#include "app/time/DeferCallService.h"
#include "app/time/TimerService.h"

namespace game {

void AwaitAndTimersStopper::StopAll(Container& container)
{
    container.Stop();
    _deferCallService.CancelAll(container);
    _timerService.CancelAll(container);
}

} // namespace game
