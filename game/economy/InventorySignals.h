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

// Each second of a countdown.
struct RemainingTimeUpdate {
    engine::Ticks RemainingTimeData{0};
    // "2h 5m", for labels.
    std::string PrettyTime;
};

// Fired when the player has bought energy with coins, so that the energy counter shows the gain.
struct AnimateEnergyGainSignal {};

struct EnergyRefillTimeUpdatedSignal : RemainingTimeUpdate {};

// While a pre-level booster costs nothing, however often it is used.
struct PreLevelBoosterRemainingLimitedTimeUpdatedSignal : RemainingTimeUpdate {
    int ItemId = 0;
};
struct PreLevelBoosterLimitedTimeDeactivatedSignal {
    int ItemId = 0;
};

// While levels pay twice the money.
struct MoneyMultiplierActivatedSignal {};
struct MoneyMultiplierTimeUpdate : RemainingTimeUpdate {};
struct MoneyMultiplierDeactivatedSignal {};

} // namespace game
