#pragma once

#include "economy/CountableInventoryItem.h"
#include "economy/Reward.h"
#include "engine/Forward.h"

#include <map>

namespace game {

class PlayerInventoryModel;

// For reports.
struct AnalyticsGiftClaimSignal {
    std::vector<Reward> Rewards;
    std::string GiftType;
};

// Adds rewards to the inventory. Most are granted unclaimed: they are saved at once, but the player sees and
// can spend them only after ClaimReward(), which is called when their animation has arrived. All that is
// still unclaimed when the map closes is claimed then, so an interrupted animation loses nothing.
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
    // Claims all that is still unclaimed.
    void ClaimRest();
    bool HasUnclaimed() const;

private:
    void Give(const Reward& reward, Grant grant);
    void Claim(RewardTypes type, int amount);

    PlayerInventoryModel& _inventory = inject;
    SignalBus& _bus = inject;

    std::map<RewardTypes, int> _unclaimed;
};

} // namespace game
