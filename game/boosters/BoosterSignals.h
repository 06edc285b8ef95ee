#pragma once

#include "engine/Types.h"

namespace game {

using namespace engine;

// The steps in which a booster of a level is used. BoosterId is its item id.

// The player has touched its button.
struct BoosterSelectedSignal {
    int BoosterId;
};

// The player has touched the exit button or a place beside the board.
struct BoosterSelectionCancelledSignal {
    int BoosterId;
};

struct BoosterUseRequestSignal {
    int BoosterId;
    // Where the player has aimed, in pixels. Boosters that aren't aimed ignore it.
    Vec2 ScreenPosition{0, 0};
};

// The answer to each BoosterUseRequestSignal. A success uses up the booster; a failure costs nothing.
struct BoosterUseResponseSignal {
    int BoosterId;
    bool IsSuccessful = false;
    // How long the BoosterScreen stays after a success.
    Seconds BoosterScreenDelay{0};
};

// Where a booster or special item that helps in a level comes from. Ego: from the offer of more moves after
// the last one.
enum class BoosterTrigger { PreLevel, WinStreak, Ego, InGameBooster };

struct AnalyticsBoosterUseSignal {
    int BoosterId;
    int MovesLeft;
    BoosterTrigger Trigger;
};

} // namespace game
