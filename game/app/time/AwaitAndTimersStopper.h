#pragma once

#include "engine/Forward.h"
#include "engine/container/Inject.h"

namespace game {

class DeferCallService;
class TimerService;

// Stops what runs by itself in the scenes, before they are reloaded.
class AwaitAndTimersStopper {
public:
    // Ends the tasks, timers and deferred calls of this container and its child containers, without calling
    // anything back.
    void StopAll(Container& container);

private:
    DeferCallService& _deferCallService = inject;
    TimerService& _timerService = inject;
};

} // namespace game
