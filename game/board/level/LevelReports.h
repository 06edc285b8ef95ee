#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

namespace game {

class LastPlayedLevelData;

// Signals for the reports (analytics). The container of the common scene declares them.

// The reports contain these numbers, so never change them.
enum class GameFinishState { Win, OutOfMoves, NoPossibleMoves, Quit };

// A try of a level is over.
struct AnalyticsLevelEndSignal {
    GameFinishState Status;
    const LastPlayedLevelData& Level;
};

// What a won level has paid so far. Fired again when cascades after the last goal have paid more.
struct AnalyticsLevelEndRewardSignal {
    int LevelIndex = 0;
    int TotalMoney = 0;
    int RemainingMoveMoney = 0;
    int GoalMoney = 0;
    int RewardXP = 0;
    int Bet = 1;
    int Energy = 0;
    // How many tokens the level has brought to each live event, by the event's id.
    std::vector<std::pair<std::string, int>> Tokens;
};

// The player has won the last level of this build.
struct AnalyticsLevelsCompleteSignal {};

// A move has spent the enhanced mode.
struct AnalyticsEnhancedUse {
    // How many items are on the board, by item id.
    std::map<int, int> BoardSituation;
    // How many moves were spent before this one.
    int MoveUse = 0;
    // How many special items the player has touched: none, one, or two that combine.
    int EnhancedBreakState = 0;
    int EnhancedNumberInLevel = 0;
};

} // namespace game
