#pragma once

#include <string>

namespace game {

// Reports what the player bought with coins.
struct AnalyticsCoinSpendSignal {
    // "Ego_2" for the second end-game offer that was bought in a level, "Energy_200" for 200 units of energy.
    std::string ItemName;
    int Amount = 0;
};

} // namespace game
