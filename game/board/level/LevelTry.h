#pragma once

namespace game {

// Settings for one try of a level.
struct LevelTry {
    // From 1, also beyond the last level file.
    int LevelNo = 1;
    int BetMultiplier = 1;
    // A factor for all earned money, from the chef's journey.
    float MoneyMultiplier = 1;
    bool HasInfiniteMoves = false;
    bool IsEnhancedUnlocked = false;
};

} // namespace game
