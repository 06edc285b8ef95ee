#pragma once

#include <vector>

// Rewards for a streak of won levels.
namespace game::WinStreakRewardData {

inline constexpr int MaxStreak = 5;

// The item ids of the special items that the next level begins with.
std::vector<int> GetSpecialItems(int streak);
// The bonus energy for winning a level after this streak.
int GetEnergyRewardCount(int streak);

} // namespace game::WinStreakRewardData
