#pragma once

#include "engine/data/Date.h"

#include <string>

namespace game {

// The player owns more or less of something than before. While a grant is unclaimed, the values are all that
// the player owns; else what the player sees and may spend.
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

// The player has paid for energy, and looks whether it arrives.
struct AnimateEnergyGainSignal {};

// Until the next unit of energy comes by itself.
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
