#pragma once

#include "board/data/ItemId.h"
#include "economy/FeatureManager.h"
#include "economy/Reward.h"

#include <algorithm>
#include <array>

namespace game {

// What tells the boosters of a level apart. Their prices stand in the content, in `booster_prices`.
struct InGameBooster {
    int ItemId;
    // The name in saves.
    const char* InventoryKey;
    // The cook who uses it, by whose name the shop's reports know the booster.
    std::string_view Cook;
    // The name in all other reports.
    std::string_view AnalyticsName;
    std::string_view FeatureKey;
    RewardTypes Reward;
    // The player chooses the cell.
    bool IsAimed = false;
};

// In the order in which the boosters are shown and sent to the server.
inline constexpr std::array inGameBoosters{
    InGameBooster{.ItemId = ItemId::Hammer,
                  .InventoryKey = "Hammer",
                  .Cook = "butcher",
                  .AnalyticsName = "but",
                  .FeatureKey = FeatureKeys::Butcher,
                  .Reward = RewardTypes::Hammer,
                  .IsAimed = true},
    InGameBooster{.ItemId = ItemId::Cutter,
                  .InventoryKey = "Cutter",
                  .Cook = "slicer",
                  .AnalyticsName = "sli",
                  .FeatureKey = FeatureKeys::Slicer,
                  .Reward = RewardTypes::Slicer,
                  .IsAimed = true},
    InGameBooster{.ItemId = ItemId::Chilibomb,
                  .InventoryKey = "Chilibomb",
                  .Cook = "mrfire",
                  .AnalyticsName = "mrf",
                  .FeatureKey = FeatureKeys::MrFire,
                  .Reward = RewardTypes::ChiliBomb},
    InGameBooster{.ItemId = ItemId::Ladle,
                  .InventoryKey = "Ladle",
                  .Cook = "monk",
                  .AnalyticsName = "mon",
                  .FeatureKey = FeatureKeys::Monk,
                  .Reward = RewardTypes::Blender},
};

// Reports count them in another order.
inline constexpr std::array inGameBoostersInReports{ItemId::Hammer, ItemId::Cutter, ItemId::Ladle,
                                                    ItemId::Chilibomb};
static_assert(inGameBoostersInReports.size() == inGameBoosters.size());

// Null for other items.
constexpr const InGameBooster* FindInGameBooster(int itemId)
{
    const auto found = std::ranges::find(inGameBoosters, itemId, &InGameBooster::ItemId);
    return found != inGameBoosters.end() ? &*found : nullptr;
}
// Null for other rewards.
constexpr const InGameBooster* FindInGameBooster(RewardTypes reward)
{
    const auto found = std::ranges::find(inGameBoosters, reward, &InGameBooster::Reward);
    return found != inGameBoosters.end() ? &*found : nullptr;
}

} // namespace game
