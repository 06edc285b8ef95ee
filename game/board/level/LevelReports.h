#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

namespace game {

class LastPlayedLevelData;

// For reports. The common scene declares them.

// Reports have the numbers, so they never change.
enum class GameFinishState { Win, OutOfMoves, NoPossibleMoves, Quit };

// A try of a level is over.
struct AnalyticsLevelEndSignal {
    GameFinishState Status;
    const LastPlayedLevelData& Level;
};

// What a won level has paid. It comes again when cascades after the last goal have paid more.
struct AnalyticsLevelEndRewardSignal {
    int LevelIndex = 0;
    int TotalMoney = 0;
    int RemainingMoveMoney = 0;
    int GoalMoney = 0;
    int RewardXP = 0;
    int Bet = 1;
    int Energy = 0;
    // For the live events that got some, by their ids.
    std::vector<std::pair<std::string, int>> Tokens;
};

// The player has won the last level of this build.
struct AnalyticsLevelsCompleteSignal {};

// A move has spent the enhanced mode.
struct AnalyticsEnhancedUse {
    // On the board, by item id.
    std::map<int, int> BoardSituation;
    // Before this one.
    int MoveUse = 0;
    // How many special items the player has touched: none, one, or two that combine.
    int EnhancedBreakState = 0;
    int EnhancedNumberInLevel = 0;
};

} // namespace game
