#pragma once

#include <string>

namespace game {

// Reports what the player bought with coins.
struct AnalyticsCoinSpendSignal {
    // "Ego_2", "Energy_30".
    std::string ItemName;
    int Amount = 0;
};

} // namespace game
