#pragma once

#include "engine/Forward.h"
#include "engine/container/Inject.h"

namespace game {

using namespace engine;

class LastPlayedLevelData;
class LevelStatusData;
class LiveopsManager;
class MeritocracyData;
class PlayerInventoryModel;
class RewardManager;
struct GameDemoModel;
struct Reward;

// The rewards for winning the level.
class LevelRewards {
public:
    int CalculateWonMoneyAmount() const;
    int CalculateWonMoneyAmountWithoutRemainingMoves() const;

    // Grants money, XP and energy unclaimed, and lists them in LastPlayedLevelData::Rewards.
    // LevelWonRewardsAttention shows and claims them on the map.
    void Give();
    // Grants the money that cascades have earned since Give().
    void GiveMoneyWonSince();
    // Reports all that was won. Call it after LiveopsManager::OnLevelWin(), since the report includes the
    // events' tokens.
    void Report() const;

private:
    int EarnedPoints() const;
    int ToMoney(int points) const;
    void Give(const Reward& reward);

    GameDemoModel& _demoModel = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    LevelStatusData& _levelStatus = inject;
    LiveopsManager& _liveopsManager = inject;
    MeritocracyData& _meritocracyData = inject;
    PlayerInventoryModel& _inventory = inject;
    RewardManager& _rewardManager = inject;
    SignalBus& _bus = inject;
};

} // namespace game
