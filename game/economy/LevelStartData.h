#pragma once

#include <vector>

namespace game {

// Special items that the next level begins with, by item id.
struct LevelStartData {
    // In the order in which the player chose them.
    std::vector<int> SelectedPreLevelBoosters;
    std::vector<int> WinStreakSpecialItems;

    void Reset() { *this = {}; }
};

} // namespace game
