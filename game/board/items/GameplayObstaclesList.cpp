/*
 * Answers both questions by binary search, which needs Entries sorted by level.
 */
#include "board/items/GameplayObstaclesList.h"

#include <algorithm>

namespace game {

std::optional<GameplayObstaclesList::Entry> GameplayObstaclesList::FindNext(int currentLevel) const
{
    const auto next = std::ranges::lower_bound(Entries, currentLevel, {}, &Entry::Level);
    return next != Entries.end() ? std::optional(*next) : std::nullopt;
}

int GameplayObstaclesList::GetLastUnlockLevel(int currentLevel) const
{
    // With entries at 5 and 9, level 9 gives 5, because an entry at the current level doesn't
    // count.
    const auto next = std::ranges::lower_bound(Entries, currentLevel, {}, &Entry::Level);
    return next != Entries.begin() ? std::prev(next)->Level : 1;
}

} // namespace game
