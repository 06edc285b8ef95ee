/*
 * Turns points into money and grants what a won level yields. WonMoneyAmount holds the money
 * counted so far: Give() sets it, and GiveMoneyWonSince() adds only the difference to a new
 * calculation, so Give() has to come first. In demo mode the amounts are still recorded, but
 * nothing is granted or reported.
 */
#include "level_scene/LevelRewards.h"

#include "board/data/LevelStatusData.h"
#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelReports.h"
#include "board/level/MeritocracyData.h"
#include "economy/GameDemoModel.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/RewardManager.h"
#include "engine/container/SignalBus.h"
#include "liveops/LiveopsManager.h"

namespace game {

int LevelRewards::EarnedPoints() const
{
    return MeritocracyData::ToPoints(_meritocracyData.Value());
}

int LevelRewards::CalculateWonMoneyAmount() const
{
    // The remaining moves are added as points, so the multipliers apply to them as well.
    return ToMoney(EarnedPoints() + _meritocracyData.CalculateRemainingMovePoint(_levelStatus.MoveCount()));
}

int LevelRewards::CalculateWonMoneyAmountWithoutRemainingMoves() const
{
    return ToMoney(EarnedPoints());
}

int LevelRewards::ToMoney(int points) const
{
    // For example, 50 points with an active money multiplier and a bet of 3 give 2 * 50 * 3 = 300.
    return (_inventory.MoneyMultiplier.IsActive() ? 2 : 1) * points *
           _lastPlayedLevelData.CurrentBetMultiplier;
}

void LevelRewards::Give()
{
    _lastPlayedLevelData.WonMoneyAmount = CalculateWonMoneyAmount();
    // XP depends on the bet alone: a bet of 3 gives 3 XP, whatever the points.
    _lastPlayedLevelData.WonXPAmount = _lastPlayedLevelData.CurrentBetMultiplier;
    Give({.Type = RewardTypes::Money, .Amount = _lastPlayedLevelData.WonMoneyAmount});
    Give({.Type = RewardTypes::XP, .Amount = _lastPlayedLevelData.WonXPAmount});
    Give({.Type = RewardTypes::Energy, .Amount = _lastPlayedLevelData.WonEnergyAmount});
}

void LevelRewards::GiveMoneyWonSince()
{
    // If 300 were counted before and the total is now 340, 40 are granted and WonMoneyAmount
    // becomes 340. Another call without new points finds 0 and returns. A lower total takes
    // nothing back.
    const int money = CalculateWonMoneyAmount() - _lastPlayedLevelData.WonMoneyAmount;
    if (money <= 0)
        return;
    _lastPlayedLevelData.WonMoneyAmount += money;
    Give({.Type = RewardTypes::Money, .Amount = money});
    Report();
}

void LevelRewards::Report() const
{
    if (_demoModel.IsDemo)
        return;
    AnalyticsLevelEndRewardSignal report{
        .LevelIndex = _lastPlayedLevelData.LevelNo,
        .TotalMoney = _lastPlayedLevelData.WonMoneyAmount,
        .RemainingMoveMoney = _meritocracyData.CalculateRemainingMovePoint(_levelStatus.MoveCount()),
        .GoalMoney = static_cast<int>(_meritocracyData.CurrentTotalGoalPoints()),
        .RewardXP = _lastPlayedLevelData.WonXPAmount,
        .Bet = _lastPlayedLevelData.CurrentBetMultiplier,
        .Energy = _lastPlayedLevelData.WonEnergyAmount};
    for (const LiveOpsProgressData& won : _liveopsManager.GetLiveOpsProgressDataOnLevelWin())
        report.Tokens.emplace_back(won.Liveops->Id(), won.Progress);
    _bus.Fire(report);
}

void LevelRewards::Give(const Reward& reward)
{
    // Rewards gets no entry for an amount of zero, such as a win without energy.
    if (reward.Amount == 0 || _demoModel.IsDemo)
        return;
    _lastPlayedLevelData.Rewards.push_back(reward);
    _rewardManager.GiveReward(reward, "LevelEnd", Grant::Unclaimed);
}

} // namespace game
