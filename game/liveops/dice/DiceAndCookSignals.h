#pragma once

#include <string>

namespace game {

// For reports, declared by the common scene. Status comes from StatusReport().

struct AnalyticsDiceAndCookOpenedSignal {
    std::string Status;
};

struct AnalyticsDiceAndCookRollSignal {
    std::string Status;
    int BetMultiplier = 1;
    int DiceNumber = 0;
    // "miss", "token" or "dice", and what the cell pays at the lowest bet.
    std::string TileType;
    int TileValue = 0;
};

struct AnalyticsDiceAndCookInfoSignal {
    std::string Status;
    // "game_info" or "stages"
    std::string Scene;
};

// The bets are multipliers.
struct AnalyticsDiceAndCookBetChangedSignal {
    std::string Status;
    int PreviousBet = 1;
    int CurrentBet = 1;
};

} // namespace game
