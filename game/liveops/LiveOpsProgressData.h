#pragma once

#include "economy/Reward.h"

namespace game {

class BaseLiveopsController;

// So many tokens of an event pay these rewards.
struct LiveopsStep {
    int Count = column("count");
    std::vector<Reward> Rewards = column("rewards");

    bool operator==(const LiveopsStep&) const = default;
};

// What a level brings a live event. It is shown when the level is won, or before it is given up.
struct LiveOpsProgressData {
    BaseLiveopsController* Liveops = nullptr;
    // Tokens, with the level's bet.
    int Progress = 0;
    // With those from before.
    int TotalCollectedTokenCountWithPromised = 0;
    // Those which the tokens reach. Some events have none.
    std::vector<LiveopsStep> RewardSteps;
};

} // namespace game
