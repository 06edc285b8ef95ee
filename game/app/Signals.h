#pragma once

#include "engine/data/Date.h"

namespace game {

// Of the process: fired and heard everywhere.

enum class SceneType { SceneLoader, Common, Meta, Game };

// The new scene is complete and shown.
struct SceneChangedSignal {
    SceneType Prev = SceneType::SceneLoader;
    SceneType Next = SceneType::SceneLoader;
};

struct ApplicationFocusChangedSignal {
    bool IsFocused = false;
};

// A second has passed on the trusted clock.
struct TimeTickedSignal {};

// An answer of the server told its time.
struct ServerTimeReceivedSignal {
    engine::Date ServerTime;
    // How long the answer took, in seconds.
    float ResponseLatency = 0;
};

// The server takes over the player's progress: from now on its time counts.
struct ForceUpdateServerTimeSignal {
    engine::Date ServerTime;
};

// The log is about to be sent. Who hears it writes down what helps to find a fault.
struct WillSendLogsSignal {};

} // namespace game
