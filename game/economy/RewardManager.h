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

// All that the player gets comes through here. Mostly it is granted unclaimed: it is his and stored, but he
// sees and spends it only when whoever shows it has claimed it. What nobody has claimed when the map closes
// is claimed then, so nobody has to remember it when he is interrupted.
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

private:
    void Give(const Reward& reward, Grant grant);
    void Claim(RewardTypes type, int amount);

    PlayerInventoryModel& _inventory = inject;
    SignalBus& _bus = inject;

    std::map<RewardTypes, int> _unclaimed;
};

} // namespace game
