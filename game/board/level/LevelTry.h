#pragma once

namespace game {

// What the player brings to a try of a level.
struct LevelTry {
    // From 1 on, also beyond the last level file.
    int LevelNo = 1;
    int BetMultiplier = 1;
    // What the chef's journey makes of earned money.
    float MoneyMultiplier = 1;
    // No move is counted.
    bool HasInfiniteMoves = false;
    // Special items fill the charge meter.
    bool IsEnhancedUnlocked = false;
};

} // namespace game
