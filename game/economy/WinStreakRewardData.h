#pragma once

#include <vector>

// What a streak of won levels brings.
namespace game::WinStreakRewardData {

inline constexpr int MaxStreak = 5;

// By item id, for the board of the next level.
std::vector<int> GetSpecialItems(int streak);
// For one more win.
int GetEnergyRewardCount(int streak);

} // namespace game::WinStreakRewardData
