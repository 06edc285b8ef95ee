#pragma once

#include "economy/Reward.h"

#include <map>
#include <string>
#include <vector>

namespace game {

// Declared by the common scene's container, so that the map, the levels and all services hear them.

// An event has begun and the player has been told. Fired once for each run.
struct LiveopsActivatedSignal {
    std::string LiveopsId;
};

// The event's time is up or its last reward was reached. Not fired when the next event of its kind replaces
// it.
struct LiveopsDeactivatedSignal {
    std::string LiveopsId;
};

// The player has seen how the event ended.
struct LiveopsCompletePopupDismissedSignal {
    std::string LiveopsId;
};

// For reports. Name is the event's AnalyticsShortName; the report adds what happened: "BirthdayCakeEnter".

struct AnalyticsLiveopsEnterSignal {
    std::string Name;
    // In minutes. -1 for an event without an end.
    int Duration = -1;
    std::map<std::string, std::string> CustomData;
};

struct AnalyticsLiveopsClaimSignal {
    std::string Name;
    std::vector<Reward> Rewards;
    // "7/40"
    std::string Progress;
    std::map<std::string, std::string> CustomData;
};

struct AnalyticsLiveopsFinishSignal {
    std::string Name;
    enum class FinishState { Completed, TimedOut } State = FinishState::TimedOut;
    std::string Progress;
    std::map<std::string, std::string> CustomData;
};

struct AnalyticsLiveOpsPopupOpen {
    // What opened it: "tile", "widget", "tile_unlock" ...
    std::string Trigger;
    std::string EventName;
    // The event's LiveopsState.
    int EventSituation = 0;
};

} // namespace game
