#pragma once

#include "engine/Forward.h"
#include "engine/Inject.h"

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

// What the level pays when it is won.
class LevelRewards {
public:
    // With what the moves that are left are worth.
    int CalculateWonMoneyAmount() const;
    int CalculateWonMoneyAmountWithoutRemainingMoves() const;

    // The level is won. What the player gets is claimed when he has seen it.
    void Give();
    // Cascades after the last goal pay, too.
    void GiveMoneyWonSince();
    // All of it, when the live events have theirs.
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
