#pragma once

#include "engine/data/Json.h"
#include "engine/data/Record.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

using namespace engine;

// Saves and the server use the numbers, so they never change.
enum class RewardTypes {
    Money,
    Coin,
    XP,
    Energy,
    Helibomb,
    UnlimitedHelibomb,
    Rocket,
    UnlimitedRocket,
    TNT,
    UnlimitedTNT,
    Discoball,
    UnlimitedDiscoball,
    Hammer,
    Slicer,
    ChiliBomb,
    Blender,
    LiveopsRewardToken,
    MoneyMultiplier,
    TileCostReduction,
    LimitedTimeOffer,
    CollectRewardMultiplier,
    HQCollectMultiplier,
    EnhancedFillMultiplier,
    LiveopsMultiplier
};

// Something that the game hands to the player. In JSON the type is its number or its short name:
//     {"reward_type": "coin", "amount": 250}
struct Reward {
    RewardTypes Type = column("reward_type");
    // In minutes for unlimited boosters.
    int Amount = column("amount");

    bool operator==(const Reward&) const = default;
};

// Throws where there is no such type or where the amount makes no sense.
void from_json(const Json& json, Reward& reward);

bool IsUnlimited(RewardTypes type);

// Rows in which rewards are laid out, from the lowest up.
enum class RewardVisualCategory { None, PreLevelBooster, InGameBooster, Currency };
RewardVisualCategory GetRewardCategory(RewardTypes type);

// Which template shows the reward.
enum class RewardVisualPrefabTypes {
    None,
    Generic,
    CurrencyCoin,
    CurrencyMoney,
    CurrencyXP,
    CurrencyEnergy,
    PreLevelBooster,
    InGameBooster,
    LiveopsRewardToken
};
RewardVisualPrefabTypes GetRewardPrefabType(RewardTypes type);

// The name in reports. Unlimited boosters share the booster's name.
std::string_view ToAnalyticsName(RewardTypes type);

// JSON objects with the amounts by analytics name. If several rewards share a name, only the last one is in
// them.
struct RewardReport {
    std::string Limited;
    std::string Unlimited;
};
RewardReport GetJson(const std::vector<Reward>& rewards);

} // namespace game
