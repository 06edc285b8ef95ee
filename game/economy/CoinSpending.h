#pragma once

#include <string>

namespace game {

// For reports: what the player has got for his coins.
struct AnalyticsCoinSpendSignal {
    // "Ego_2", "Energy_30".
    std::string ItemName;
    int Amount = 0;
};

} // namespace game
