/*
 * Plays the dice board on a bare record, without display, storage or chance: the caller brings the
 * number that was rolled. PlayTurn() takes the cost, moves the hat, pays the cell and then
 * completes at most one stage, and returns what the display needs. The record must have passed
 * FindFault(), since its indices are used unchecked.
 */
#include "liveops/dice/DiceAndCookRules.h"

#include "economy/CountableInventoryItem.h"

#include <algorithm>

namespace game {

namespace {

int CostAt(const DiceAndCookLiveopsData& data, int bet)
{
    // With 2 dice per roll and bet index 3, which is a factor of 5, a roll costs 10.
    return data.DiceSpendAmountPerRoll * BetMultipliers[static_cast<std::size_t>(bet)];
}

void Add(int& count, int amount)
{
    count = std::min(count + amount, CountableInventoryItem::MostAmount);
}

void ClaimBoardStepReward(DiceAndCookLiveopsData& data, const DiceAndCookTurn& turn)
{
    if (turn.RewardType == DiceAndCookBoardStepRewardType::Dice) {
        IncreaseDiceAmount(data, turn.Amount);
    } else if (turn.RewardType == DiceAndCookBoardStepRewardType::Token) {
        // Changes only on cells that pay tokens; a miss or a dice cell leaves the older value.
        data.PreviousTokenCount = data.CurrentTokenCount;
        Add(data.CurrentTokenCount, turn.Amount);
    }
}

void TryGiveCurrentStageRewards(DiceAndCookLiveopsData& data, DiceAndCookTurn& turn)
{
    const DiceAndCookLiveopsStage& stage = *GetCurrentStageData(data);
    // Compares what the record holds, not what the cell paid, so tokens left from an earlier turn
    // can complete a stage on a miss.
    if (data.CurrentTokenCount < stage.RequiredTokenCount)
        return;
    turn.HasCompletedStage = true;
    turn.Rewards = stage.Rewards;
    // One stage per turn: with 33 tokens and a need of 10, 23 are left, and they wait even if the
    // next stage needs only 20.
    data.CurrentTokenCount -= stage.RequiredTokenCount;
    ++data.LastClaimedStage;
    if (IsLastStageClaimed(data))
        data.State = LiveopsState::Claimed;
}

} // namespace

int GetCurrentBetMultiplier(const DiceAndCookLiveopsData& data)
{
    return BetMultipliers[static_cast<std::size_t>(data.CurrentBetMultiplierIndex)];
}

void IncreaseBetMultiplier(DiceAndCookLiveopsData& data)
{
    const int next = (data.CurrentBetMultiplierIndex + 1) % static_cast<int>(BetMultipliers.size());
    // Index 4 wraps to 0. Index 0 is also chosen when the next bet is too dear, without a check
    // that it can be paid.
    data.CurrentBetMultiplierIndex = CostAt(data, next) <= data.DiceCount ? next : 0;
}

int FindAffordableBet(const DiceAndCookLiveopsData& data)
{
    int bet = data.CurrentBetMultiplierIndex;
    // With 7 dice and a cost of 2, index 3 would take 10 and index 2 takes 6, so the result is 2.
    // Index 0 comes back untested, so callers still need HasEnoughDices().
    while (bet > 0 && CostAt(data, bet) > data.DiceCount)
        --bet;
    return bet;
}

int GetRollCost(const DiceAndCookLiveopsData& data)
{
    return CostAt(data, data.CurrentBetMultiplierIndex);
}

bool HasEnoughDices(const DiceAndCookLiveopsData& data)
{
    return data.DiceCount >= GetRollCost(data);
}

void IncreaseDiceAmount(DiceAndCookLiveopsData& data, int amount)
{
    Add(data.DiceCount, amount);
}

const DiceAndCookLiveopsStage* GetCurrentStageData(const DiceAndCookLiveopsData& data)
{
    return IsLastStageClaimed(data) ? nullptr
                                    : &data.Stages[static_cast<std::size_t>(data.LastClaimedStage + 1)];
}

bool IsLastStageClaimed(const DiceAndCookLiveopsData& data)
{
    return data.LastClaimedStage + 1 == static_cast<int>(data.Stages.size());
}

DiceAndCookTurn PlayTurn(DiceAndCookLiveopsData& data, int diceNumber)
{
    data.DiceCount -= GetRollCost(data);
    // The stage is noted before it can be completed, so it names the one that received the tokens.
    DiceAndCookTurn turn{
        .DiceNumber = diceNumber, .FromCell = data.CurrentBoardStep, .Stage = data.LastClaimedStage + 1};
    // The board is a ring: from cell 18, a 5 leads to 23 % 20 = 3.
    turn.ToCell = (turn.FromCell + diceNumber) % static_cast<int>(data.BoardSteps.size());
    data.CurrentBoardStep = turn.ToCell;
    const DiceAndCookLiveopsBoardStep& step = data.BoardSteps[static_cast<std::size_t>(turn.ToCell)];
    turn.RewardType = step.BoardStepRewardType();
    turn.Amount = step.Amount * GetCurrentBetMultiplier(data);
    ClaimBoardStepReward(data, turn);
    // Read between payment and completion: the turn reports 33 tokens where the record keeps 23.
    turn.TokenCount = data.CurrentTokenCount;
    TryGiveCurrentStageRewards(data, turn);
    return turn;
}

} // namespace game
