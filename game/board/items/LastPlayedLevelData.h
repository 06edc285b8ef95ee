#pragma once

#include "board/data/Goal.h"
#include "economy/Reward.h"
#include "engine/Types.h"

#include <map>
#include <string>
#include <vector>

namespace game {

using namespace engine;

class LevelStatusData;
class UserPrefs;
struct MatchInfo;

// What happened in the level that is or was played last. It outlives the level: the popups after it, the
// rewards on the map and the reports read it.
class LastPlayedLevelData {
public:
    using Counts = std::map<int, int>;

    // Before each try of a level.
    void Clear();

    void ItemSpawned(int itemId);
    // Whether or not the item popped.
    void ItemLeftBoard(int itemId);
    void ItemPopped(int itemId, int amount = 1);
    void SpecialItemCreated(int itemId) { ++CreatedSpecialItemCount[itemId]; }
    void InGameBoosterUsed(int boosterId) { ++UsedInGameBoosterCount[boosterId]; }
    void EnhancedActivated(int moveCount);
    // A special item pops for the second time, which it only does in the enhanced mode.
    void EnhancedSpecialItemPopped(int itemId);
    void OnSwipedMatch(const MatchInfo& match);
    // Cascades since the last move.
    void AutoMatched() { ++_autoMatchCount; }
    void AutoMatchesEnded();

    // Also counts the player's tries of the level.
    void LevelStarted(int levelNo, UserPrefs& prefs);
    // How often the player has started the level.
    static int GetTryCount(int levelNo, const UserPrefs& prefs);
    // It is won or lost.
    void LevelFinished(const LevelStatusData& status);
    int TimeSpentInSeconds() const;

    // For reports, by their short names there.
    using NamedCounts = std::map<std::string, int>;
    NamedCounts GetUsedBoosters() const;
    struct GoalCounts {
        NamedCounts All;
        NamedCounts Remaining;
    };
    GoalCounts GetGoalDataForAnalytics() const;

    // By item id.
    Counts PoppedItemCount;
    Counts CreatedSpecialItemCount;
    Counts UsedInGameBoosterCount;
    Counts TotalSpawnedItemCount;
    Counts TotalInBoardCounts;
    Counts PoppedEnhancedSpecialItems;
    Counts SpecialItemsCreatedBySwipedMatch;
    // For each kind of special item, how many match items it has popped.
    Counts SpecialItemsPopMatchItemPointCount;
    // For each number of cascades, how many moves led to so many.
    Counts AutoMatchComboDepthCounts;
    // An entry for each time that the enhanced mode was activated.
    std::vector<int> EnhancedActivatedMoveCounts;
    std::vector<int> SpecialItemPopCountPerEnhancedActivation;

    std::string LevelName;
    int LevelNo = 0;
    // How often the player has tried this level, this try included.
    int LevelTryCount = 0;
    std::vector<Goal> Goals;
    // The item ids of the boosters that were spent on this try.
    std::vector<int> PreLevelBoosters;

    int CurrentBetMultiplier = 1;
    int InitialMoveCount = 0;
    int UsedMoves = 0;
    int MovesRemained = 0;
    int NormalSwipedMatchCount = 0;
    int ActivatedEnhancedCount = 0;
    int PoppedEnhancedSpecialItemCount = 0;
    // Continue offers that were bought.
    int UsedEgoCount = 0;
    int VisualShuffleCount = 0;

    bool Won = false;
    int WonMoneyAmount = 0;
    int WonXPAmount = 0;
    int WonEnergyAmount = 0;
    // The rewards that were granted. They are claimed when the player has seen them.
    std::vector<Reward> Rewards;

private:
    int _autoMatchCount = 0;
    Seconds _startTime{0};
    Seconds _finishTime{0};
};

} // namespace game
