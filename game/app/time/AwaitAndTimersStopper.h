#pragma once

#include "engine/Forward.h"
#include "engine/Inject.h"

namespace game {

class DeferCallService;
class TimerService;

// Before scenes are loaded anew nothing may go on in them by itself.
class AwaitAndTimersStopper {
public:
    // Silently ends what tasks wait for, timers and deferred calls, in this container and those below it.
    void StopAll(Container& container);

private:
    DeferCallService& _deferCallService = inject;
    TimerService& _timerService = inject;
};

} // namespace game
