#pragma once

#include "engine/data/Date.h"

#include <string>

namespace game {

// If Claimed, the values are the claimed amounts, which the player sees and may spend. If not, something was
// granted unclaimed, and the values include all unclaimed grants.
struct AmountChange {
    int OldValue = 0;
    int NewValue = 0;
    bool Claimed = true;
};

struct CoinChangedSignal : AmountChange {};
struct MoneyChangedSignal : AmountChange {};
struct XPChangedSignal : AmountChange {};
struct EnergyChangedSignal : AmountChange {};
struct BoosterChangedSignal : AmountChange {
    int ItemId = 0;
};
struct PreLevelBoosterChangedSignal : AmountChange {
    int ItemId = 0;
};

// Base of signals that are fired each second of a countdown.
struct RemainingTimeUpdate {
    engine::Ticks RemainingTimeData{0};
    // "2h 5m", for labels.
    std::string PrettyTime;
};

// Fired when the player has bought energy with coins, so that the energy counter shows the gain.
struct AnimateEnergyGainSignal {};

struct EnergyRefillTimeUpdatedSignal : RemainingTimeUpdate {};

// Fired each second while a pre-level booster is unlimited.
struct PreLevelBoosterRemainingLimitedTimeUpdatedSignal : RemainingTimeUpdate {
    int ItemId = 0;
};
struct PreLevelBoosterLimitedTimeDeactivatedSignal {
    int ItemId = 0;
};

// Fired at the start, each second and at the end of the time in which levels pay twice the money.
struct MoneyMultiplierActivatedSignal {};
struct MoneyMultiplierTimeUpdate : RemainingTimeUpdate {};
struct MoneyMultiplierDeactivatedSignal {};

// Reports what the player bought with coins.
struct AnalyticsCoinSpendSignal {
    // "Ego_2" for the second end-game offer that was bought in a level, "Energy_200" for 200 units of energy.
    std::string ItemName;
    int Amount = 0;
};

} // namespace game
