#pragma once

#include "liveops/dice/DiceAndCookRecords.h"

#include <array>

namespace game {

// The rules of the dice board. They only know its record, so a bot plays it a thousand times in a moment.

// The number of plates on the board, and of layers of the burger.
inline constexpr std::size_t DiceAndCookCells = 20;
inline constexpr std::size_t DiceAndCookStages = 6;

// Factors for the cost and the reward of a roll.
inline constexpr std::array BetMultipliers{1, 2, 3, 5, 10};

int GetCurrentBetMultiplier(const DiceAndCookLiveopsData& data);
// Chooses the next higher bet, or the lowest if there is none or the player can't pay it.
void IncreaseBetMultiplier(DiceAndCookLiveopsData& data);
// Index of the highest bet up to the current one that the player can pay, or 0.
int FindAffordableBet(const DiceAndCookLiveopsData& data);

int GetRollCost(const DiceAndCookLiveopsData& data);
bool HasEnoughDices(const DiceAndCookLiveopsData& data);
void IncreaseDiceAmount(DiceAndCookLiveopsData& data, int amount);

// Null when all are completed.
const DiceAndCookLiveopsStage* GetCurrentStageData(const DiceAndCookLiveopsData& data);
bool IsLastStageClaimed(const DiceAndCookLiveopsData& data);

// The result of a roll, for display.
struct DiceAndCookTurn {
    int DiceNumber = 0;
    int FromCell = 0;
    int ToCell = 0;
    DiceAndCookBoardStepRewardType RewardType = DiceAndCookBoardStepRewardType::Miss;
    // Already multiplied by the bet.
    int Amount = 0;
    // Index of the stage that got the tokens, and how many it had then.
    int Stage = 0;
    int TokenCount = 0;
    bool HasCompletedStage = false;
    // Rewards of the stage that this turn has completed.
    std::vector<Reward> Rewards;
};

// Call this only if the player has enough dice and a stage is left. Tokens that a completed stage doesn't
// need count for the next one, which is completed in the next turn at the earliest. The last stage ends the
// event.
DiceAndCookTurn PlayTurn(DiceAndCookLiveopsData& data, int diceNumber);

} // namespace game
