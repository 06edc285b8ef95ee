#pragma once

#include "engine/Types.h"

namespace game {

using namespace engine;

// How a booster of a level is used, each by its item id. Declared by the game scene's container.

// The player has touched its button.
struct BoosterSelectedSignal {
    int BoosterId;
};

// The player wants to leave it after all, or has touched something beside the board.
struct BoosterSelectionCancelledSignal {
    int BoosterId;
};

// It is to begin, where the player has touched the screen.
struct BoosterUseRequestSignal {
    int BoosterId;
    // In pixels. Boosters that find their targets themselves don't look at it.
    Vec2 ScreenPosition{0, 0};
};

// It has done its work, or doesn't begin at all. Each request gets one answer, and only a success costs the
// player something.
struct BoosterUseResponseSignal {
    int BoosterId;
    bool IsSuccessful = false;
    // Until the player sees the whole screen again.
    Seconds BoosterScreenDelay{0};
};

// For reports: a booster has helped in a level, whenever it came. Special items that a level begins or goes
// on with are boosters, too.
enum class BoosterTrigger { PreLevel, WinStreak, Ego, InGameBooster };

struct AnalyticsBoosterUseSignal {
    int BoosterId;
    int MovesLeft;
    BoosterTrigger Trigger;
};

} // namespace game
