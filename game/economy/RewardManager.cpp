/*
 * Adds rewards to the inventory and remembers, as one sum for each type, how much of them is still
 * unclaimed. Both ways of giving end in Give() and all ways of claiming in Claim(), and these two
 * reach the inventory through ForItem(). As only sums are kept, a claim is matched by type and
 * amount, not to a particular grant.
 */
#include "economy/RewardManager.h"

#include "board/data/ItemId.h"
#include "economy/InGameBoosters.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"

#include <algorithm>

namespace game {

namespace {

constexpr std::string_view RewardManagerTag = "Reward";

// Calls the action with the item of the inventory to which rewards of this type are added. Multipliers,
// offers and tokens of live events belong to none.
template <class Action> void ForItem(RewardTypes type, PlayerInventoryModel& inventory, const Action& action)
{
    // The items differ in class, so the action must be generic. Unlimited types go to the
    // booster's time, not to its count.
    switch (type) {
    case RewardTypes::Money:
        return action(inventory.Money);
    case RewardTypes::Coin:
        return action(inventory.Coin);
    case RewardTypes::XP:
        return action(inventory.XP);
    case RewardTypes::Energy:
        return action(inventory.Energy);
    case RewardTypes::Helibomb:
        return action(inventory.PreLevelBooster(ItemId::Helibomb));
    case RewardTypes::UnlimitedHelibomb:
        return action(inventory.PreLevelBooster(ItemId::Helibomb).UnlimitedTime);
    case RewardTypes::Rocket:
        return action(inventory.PreLevelBooster(ItemId::Rocket));
    case RewardTypes::UnlimitedRocket:
        return action(inventory.PreLevelBooster(ItemId::Rocket).UnlimitedTime);
    case RewardTypes::TNT:
        return action(inventory.PreLevelBooster(ItemId::TNT));
    case RewardTypes::UnlimitedTNT:
        return action(inventory.PreLevelBooster(ItemId::TNT).UnlimitedTime);
    case RewardTypes::Discoball:
        return action(inventory.PreLevelBooster(ItemId::Discoball));
    case RewardTypes::UnlimitedDiscoball:
        return action(inventory.PreLevelBooster(ItemId::Discoball).UnlimitedTime);
    default:
        break;
    }
    // Without an item the action isn't called, and the reward only leaves a line in the log.
    if (const InGameBooster* const booster = FindInGameBooster(type))
        action(inventory.InGameBooster(booster->ItemId));
    else
        Log::W(RewardManagerTag, "Rewards of type {} aren't the inventory's.", static_cast<int>(type));
}

} // namespace

void RewardManager::GiveReward(const Reward& reward, std::string_view source, Grant grant)
{
    // The report goes out before the reward is given, while GiveRewards() reports afterwards.
    if (!source.empty() && source != "LevelEnd")
        _bus.Fire(AnalyticsGiftClaimSignal{.Rewards = {reward}, .GiftType = std::string(source)});
    Give(reward, grant);
}

void RewardManager::GiveRewards(const std::vector<Reward>& rewards, std::string_view source, Grant grant)
{
    for (const Reward& reward : rewards)
        Give(reward, grant);
    _bus.Fire(AnalyticsGiftClaimSignal{.Rewards = rewards, .GiftType = std::string(source)});
}

void RewardManager::Give(const Reward& reward, Grant grant)
{
    Log::I(RewardManagerTag, "Give {} of type {}{}.", reward.Amount, static_cast<int>(reward.Type),
           grant == Grant::Unclaimed ? ", unclaimed" : "");
    // The sum is raised inside the action, so a type without an item never counts as unclaimed.
    // Otherwise HasUnclaimed() would be true for a reward that the inventory doesn't hold.
    ForItem(reward.Type, _inventory, [&](auto& item) {
        item.Increment(reward.Amount, grant);
        if (grant == Grant::Unclaimed)
            _unclaimed[reward.Type] += reward.Amount;
    });
    if (reward.Type == RewardTypes::Energy && grant == Grant::Claimed)
        _inventory.Energy.RestartRefill();
}

// Claims at most what is left of the type. After unclaimed grants of 50 and 30 coins the sum is
// 80; claiming 50 leaves 30, and if ClaimRest() comes next, the later claim of 30 finds 0 and does
// nothing.
void RewardManager::ClaimReward(const Reward& reward)
{
    Log::I(RewardManagerTag, "Claim {} of type {}.", reward.Amount, static_cast<int>(reward.Type));
    // ClaimRest() has claimed the reward already if the map closed before the reward was shown.
    Claim(reward.Type, std::min(reward.Amount, _unclaimed[reward.Type]));
}

void RewardManager::ClaimRewards(const std::vector<Reward>& rewards)
{
    for (const Reward& reward : rewards)
        ClaimReward(reward);
}

void RewardManager::ClaimRest()
{
    // Loops over a copy, because Claim() changes _unclaimed on the way.
    for (const auto& [type, amount] : std::map(_unclaimed))
        Claim(type, amount);
    _inventory.ClaimEnergyFeatures();
}

bool RewardManager::HasUnclaimed() const
{
    // Claimed types stay in the map with 0, so a map with entries doesn't mean that something is
    // unclaimed.
    return std::ranges::any_of(_unclaimed, [](const auto& reward) { return reward.second > 0; });
}

void RewardManager::Claim(RewardTypes type, int amount)
{
    if (amount <= 0)
        return;
    _unclaimed[type] -= amount;
    ForItem(type, _inventory, [&](auto& item) { item.Claim(amount); });
}

} // namespace game
