#pragma once

#include "liveops/dice/DiceAndCookRecords.h"

#include <array>

namespace game {

// The rules of the dice board. They only know its record, so a bot plays it a thousand times in a moment.

// The board has as many plates, and the burger as many layers.
inline constexpr std::size_t DiceAndCookCells = 20;
inline constexpr std::size_t DiceAndCookStages = 6;

// What a roll takes and brings grows with the bet.
inline constexpr std::array BetMultipliers{1, 2, 3, 5, 10};

int GetCurrentBetMultiplier(const DiceAndCookLiveopsData& data);
// To the next one that the player can pay, else to the first.
void IncreaseBetMultiplier(DiceAndCookLiveopsData& data);
// The highest one up to the current one that the player can pay.
int FindAffordableBet(const DiceAndCookLiveopsData& data);

int GetRollCost(const DiceAndCookLiveopsData& data);
bool HasEnoughDices(const DiceAndCookLiveopsData& data);
void IncreaseDiceAmount(DiceAndCookLiveopsData& data, int amount);

// Null when all are completed.
const DiceAndCookLiveopsStage* GetCurrentStageData(const DiceAndCookLiveopsData& data);
bool IsLastStageClaimed(const DiceAndCookLiveopsData& data);

// What a roll has brought, for the player to see.
struct DiceAndCookTurn {
    int DiceNumber = 0;
    int FromCell = 0;
    int ToCell = 0;
    DiceAndCookBoardStepRewardType RewardType = DiceAndCookBoardStepRewardType::Miss;
    // With the bet.
    int Amount = 0;
    // The stage for which the tokens were, and all that it had then.
    int Stage = 0;
    int TokenCount = 0;
    bool HasCompletedStage = false;
    // Of the completed stage.
    std::vector<Reward> Rewards;
};

// The player has enough dice, and a stage to complete. What is left over of its tokens goes to the next one,
// which is completed in the next turn at the earliest. The last one ends the event.
DiceAndCookTurn PlayTurn(DiceAndCookLiveopsData& data, int diceNumber);

} // namespace game
