#pragma once

#include "app/bundles/AssetBundleManager.h"
#include "board/data/ItemId.h"
#include "engine/data/Json.h"

#include <map>
#include <optional>
#include <string>

namespace game {

// The prices of boosters in coins, from a table with the names that the server has for them: {"hammer": 600}
class BoosterPrices {
public:
    static constexpr std::string_view Key = "booster_prices";

    // The price of one booster. Nothing if coins can't buy it.
    std::optional<int> Find(int itemId) const
    {
        const auto* const table = _assetBundleManager.LoadAsset<TextAsset>(Key);
        return table != nullptr ? Find(*table, itemId) : std::nullopt;
    }
    static std::optional<int> Find(const TextAsset& table, int itemId)
    {
        const auto prices = FromJson<std::map<std::string, int>>(table.Text, Key);
        if (!prices)
            return std::nullopt;
        const auto found = prices->find(std::string(ItemId::GetServerName(itemId)));
        return found != prices->end() ? std::optional(found->second) : std::nullopt;
    }

private:
    AssetBundleManager& _assetBundleManager = inject;
};

} // namespace game
