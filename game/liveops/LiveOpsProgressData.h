#pragma once

#include "economy/Reward.h"

namespace game {

class BaseLiveopsController;

// A step of an event: with `Count` tokens the player gets `Rewards`.
struct LiveopsStep {
    int Count = column("count");
    std::vector<Reward> Rewards = column("rewards");

    bool operator==(const LiveopsStep&) const = default;
};

// A live event's gain from a level. Shown when the level is won, or before it is given up.
struct LiveOpsProgressData {
    BaseLiveopsController* Liveops = nullptr;
    // Tokens, already multiplied by the level's bet.
    int Progress = 0;
    // All tokens of the player, including those of this level.
    int TotalCollectedTokenCountWithPromised = 0;
    // Steps that the player reaches with these tokens.
    std::vector<LiveopsStep> RewardSteps;
};

} // namespace game
