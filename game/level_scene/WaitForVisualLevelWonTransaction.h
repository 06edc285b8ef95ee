#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class ILevelScreen;
class LevelRewards;
class LevelStatusData;
class MeritocracyData;
struct LevelSettleData;

// Turns the moves that are left into money, once all goals have left their panel. The popup with the rewards
// opens only after that.
class WaitForVisualLevelWonTransaction : public Transaction {
public:
    Task<> Start() override;
    bool IsLevelSettleBreaker() const override { return false; }

private:
    ILevelScreen& _screen = inject;
    LevelRewards& _levelRewards = inject;
    LevelSettleData& _levelSettleData = inject;
    LevelStatusData& _levelStatus = inject;
    MeritocracyData& _meritocracyData = inject;
};

} // namespace game
