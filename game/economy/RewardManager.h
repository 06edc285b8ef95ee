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
    // The source names who gives it: "TileUnlock", "ChestTile", "CityTour", "EpisodeComplete", "ChefJourney",
    // or a live-ops event. Nothing is reported for "LevelEnd" and where there is none.
    void GiveReward(const Reward& reward, std::string_view source, Grant grant);
    // Reported as one gift, whatever the source.
    void GiveRewards(const std::vector<Reward>& rewards, std::string_view source, Grant grant);

    void ClaimReward(const Reward& reward);
    void ClaimRewards(const std::vector<Reward>& rewards);

private:
    void Give(const Reward& reward, Grant grant);

    PlayerInventoryModel& _inventory = inject;
    SignalBus& _bus = inject;
};

} // namespace game
