/*
 * Maps a streak to the special items and the bonus energy that it earns.
 */
#include "economy/WinStreakRewardData.h"

#include "board/data/ItemId.h"

namespace game::WinStreakRewardData {

std::vector<int> GetSpecialItems(int streak)
{
    switch (streak) {
    case 0:
        return {};
    case 1:
        return {ItemId::TNT};
    case 2:
        return {ItemId::Rocket, ItemId::TNT};
    case 3:
        return {ItemId::Helibomb, ItemId::Rocket, ItemId::TNT};
    // A streak of 4 already gets every item, while the energy waits for MaxStreak.
    default:
        return {ItemId::Helibomb, ItemId::Rocket, ItemId::TNT, ItemId::Discoball};
    }
}

int GetEnergyRewardCount(int streak)
{
    return streak >= MaxStreak ? 3 : 0;
}

} // namespace game::WinStreakRewardData
