#pragma once

#include "economy/CountableInventoryItem.h"
#include "economy/Reward.h"
#include "engine/Forward.h"

namespace game {

class PlayerInventoryModel;

// For reports.
struct AnalyticsGiftClaimSignal {
    std::vector<Reward> Rewards;
    std::string GiftType;
};

// All that the player gets comes through here. Mostly it is granted unclaimed, and whoever shows it claims it
// when it has reached its counter.
class RewardManager {
public:
    // `source` names the giver for reports: "TileUnlock", "ChestTile", "CityTour", "EpisodeComplete",
    // "ChefJourney" or a live-ops event. Rewards from "LevelEnd" or without a source aren't reported.
    void GiveReward(const Reward& reward, std::string_view source, Grant grant);
    // Reported as one gift, whatever the source.
    void GiveRewards(const std::vector<Reward>& rewards, std::string_view source, Grant grant);

    // Lets the player see and spend a reward that was granted unclaimed. Call it once for each.
    void ClaimReward(const Reward& reward);
    void ClaimRewards(const std::vector<Reward>& rewards);

private:
    void Give(const Reward& reward, Grant grant);

    PlayerInventoryModel& _inventory = inject;
    SignalBus& _bus = inject;
};

} // namespace game
