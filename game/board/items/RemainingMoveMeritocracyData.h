#pragma once

#include "engine/data/Record.h"

#include <algorithm>
#include <vector>

namespace game {

using namespace engine;

// The money for moves that are left when a level is won, as a table of the content says.
struct RemainingMoveMeritocracyData {
    std::vector<int> Values = column("Values");

    // For more moves than the table has entries, the last entry counts.
    int GetValue(int moveCount) const
    {
        const auto last = static_cast<int>(Values.size()) - 1;
        return last < 0 ? 0 : Values[static_cast<std::size_t>(std::clamp(moveCount, 0, last))];
    }
};

} // namespace game
