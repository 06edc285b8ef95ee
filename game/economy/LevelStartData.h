#pragma once

#include <vector>

namespace game {

// How the next level begins. Whoever leads to it fills this in, and the level takes it when it starts.
struct LevelStartData {
    // Special items, by item id, in the order in which the player chose them.
    std::vector<int> SelectedPreLevelBoosters;
    // The selected boosters that were unlimited when the player pressed "Play". They cost nothing, even if
    // their time is over when the level begins.
    std::vector<int> UnlimitedPreLevelBoosters;
    std::vector<int> WinStreakSpecialItems;
    // Whether this try is paid. Restarting its level then costs nothing.
    bool IsPaid = false;
};

} // namespace game
