#pragma once

#include "economy/Reward.h"

namespace game {

// The label on a bundle's card. The shop's table has its number.
enum class ShopBundleProductTag { None, OneTimeOffer, MostPopular, BestValue, SpecialOffer };

// How a bundle's card tells what is in it.
enum class BundleLayout { Default, InGameBoosterOnly };

// Something that the shop sells for real money: a pack of coins, or a bundle with other things, too. The
// table "shop_products_default" has one in each row.
struct ShopProductData {
    // Ids with "bundle" in them are those of bundles.
    std::string ProductId = column("prod_id");
    // The product's id in the store.
    std::string SkuId = column("sku_id");
    std::string Name = column("name");
    int Coin = column("coin");
    int Energy = column("energy");
    ShopBundleProductTag Tag = column("tag");
    int BoosterButcher = column("but");
    int BoosterSlicer = column("sli");
    int BoosterMrFire = column("mrf");
    int BoosterMonk = column("mon");
    // The hours for which these boosters are unlimited.
    int UnlimitedRocket = column("urkt");
    int UnlimitedTNT = column("utnt");
    int UnlimitedDiscoball = column("udb");
    BundleLayout Layout = column("layout");
    // The price until the store has reported its own.
    std::string Price = column("price");
    double Value = column("value");
    std::string Currency = column("currency");

    bool IsBundle() const { return ProductId.find("bundle") != std::string::npos; }
    // Amounts of zero are left out.
    std::vector<Reward> ToRewardList() const;
};

// Throws where something is missing or no player could have so much.
void from_json(const Json& json, ShopProductData& product);

} // namespace game
