#pragma once

#include "engine/data/Record.h"

#include <algorithm>
#include <vector>

namespace game {

using namespace engine;

// The money for goals, and for moves that are left when a level is won, from the table `level_money`.
struct RemainingMoveMeritocracyData {
    // For all goals of a level together.
    int Goals = column("Goals", 0);
    // The same for each of the first levels, where nothing else pays.
    std::vector<int> FirstGoals = column("FirstGoals");
    std::vector<int> Values = column("Values");

    // For more moves than the table has entries, the last entry counts.
    int GetValue(int moveCount) const
    {
        const auto last = static_cast<int>(Values.size()) - 1;
        return last < 0 ? 0 : Values[static_cast<std::size_t>(std::clamp(moveCount, 0, last))];
    }
};

} // namespace game
