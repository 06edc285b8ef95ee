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

// Statistics of the current or last played level. They outlive the level: the popups after it, the rewards on
// the map and the reports read them.
class LastPlayedLevelData {
public:
    using Counts = std::map<int, int>;

    // Call it before each try of a level.
    void Clear();

    void ItemSpawned(int itemId);
    // Call it for each item that leaves the board, popped or not.
    void ItemLeftBoard(int itemId);
    void ItemPopped(int itemId, int amount = 1);
    void SpecialItemCreated(int itemId) { ++CreatedSpecialItemCount[itemId]; }
    void InGameBoosterUsed(int boosterId) { ++UsedInGameBoosterCount[boosterId]; }
    void EnhancedActivated(int moveCount);
    // Call it for each special item that the enhanced mode has charged: once, though the item explodes twice.
    void EnhancedSpecialItemPopped(int itemId);
    void OnSwipedMatch(const MatchInfo& match);
    // Counts a cascade. AutoMatchesEnded() then adds the cascades of one move to AutoMatchComboDepthCounts.
    void AutoMatched() { ++_autoMatchCount; }
    void AutoMatchesEnded();

    // Also increments the level's try count.
    void LevelStarted(int levelNo, UserPrefs& prefs);
    // How often the player has started the level.
    static int GetTryCount(int levelNo, const UserPrefs& prefs);
    // Call it when the level is won or lost.
    void LevelFinished(const LevelStatusData& status);
    int TimeSpentInSeconds() const;

    // Counts under the short names that the reports use.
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
    // Number of match items popped by each kind of special item.
    Counts SpecialItemsPopMatchItemPointCount;
    // Number of moves by how many cascades they caused.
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
    // How often the player has bought the end game offer ("ego") in this try.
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
