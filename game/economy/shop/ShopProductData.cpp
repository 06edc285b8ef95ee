/*
 * Turns a row of the shop's table into a product, and a product into the rewards that the player
 * gets. from_json() bounds the amounts first, so that ToRewardList() can later turn hours into
 * minutes without an overflow.
 */
#include "economy/shop/ShopProductData.h"

#include "economy/CountableInventoryItem.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace game {

namespace {

constexpr int MinutesPerHour = 60;

} // namespace

std::vector<Reward> ShopProductData::ToRewardList() const
{
    // The rewards come in this fixed order, whatever the order of the columns. Hours become
    // minutes here: an UnlimitedRocket of 2 gives 120.
    std::vector<Reward> rewards{
        {RewardTypes::Coin,               Coin                               },
        {RewardTypes::Energy,             Energy                             },
        {RewardTypes::Hammer,             BoosterButcher                     },
        {RewardTypes::Slicer,             BoosterSlicer                      },
        {RewardTypes::Blender,            BoosterMonk                        },
        {RewardTypes::ChiliBomb,          BoosterMrFire                      },
        {RewardTypes::UnlimitedRocket,    UnlimitedRocket * MinutesPerHour   },
        {RewardTypes::UnlimitedTNT,       UnlimitedTNT * MinutesPerHour      },
        {RewardTypes::UnlimitedDiscoball, UnlimitedDiscoball * MinutesPerHour},
    };
    std::erase_if(rewards, [](const Reward& reward) { return reward.Amount == 0; });
    return rewards;
}

void from_json(const Json& json, ShopProductData& product)
{
    ColumnsFromJson(json, product);
    if (product.SkuId.empty())
        throw JsonError("a product has a sku_id");
    // Dividing the limit keeps an amount of hours times 60 within MostAmount. Coins, energy and
    // single boosters get the same limit, though they aren't multiplied. Zero passes, and
    // ToRewardList() drops it later.
    constexpr int most = CountableInventoryItem::MostAmount / MinutesPerHour;
    for (const int amount :
         {product.Coin, product.Energy, product.BoosterButcher, product.BoosterSlicer, product.BoosterMrFire,
          product.BoosterMonk, product.UnlimitedRocket, product.UnlimitedTNT, product.UnlimitedDiscoball})
        if (amount < 0 || amount > most)
            throw JsonError(fmt::format("nobody can buy {} of something", amount));
}

} // namespace game
