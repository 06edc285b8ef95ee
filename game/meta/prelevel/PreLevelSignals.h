#pragma once

#include "meta/prelevel/PreLevelPopupData.h"

#include <string>

namespace game {

// For reports: the player starts a level.
struct AnalyticsLevelStartSignal {
    TriggerFrom Trigger = TriggerFrom::PlayButton;
    int Bet = 1;
    // How often he has tried it before.
    int TryCount = 0;
};

struct AnalyticsBetChangeSignal {
    int CurrentBet = 1;
    int PreviousBet = 1;
    // The control he used: "ribbon" or "corner_button".
    std::string Trigger;
};

struct AnalyticsOutOfEnergySignal {
    // "prelevel", or "retry" after a lost level.
    std::string Trigger;
};

} // namespace game
