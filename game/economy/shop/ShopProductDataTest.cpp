/*
 * Reads products from short JSON texts and checks their rewards, or that a bad text gives no
 * product. It also checks how a shop request names its trigger.
 */
#include "economy/shop/ShopProductData.h"

#include "economy/shop/ShopRequestData.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ShopProductData, TellsWhatIsInIt)
{
    const auto pack = FromJson<ShopProductData>(
        R"({"prod_id": "summer_bundle_2", "sku_id": "b2", "coin": 500, "mon": 2, "mrf": 3, "urkt": 2})");
    ASSERT_TRUE(pack) << pack.Error();
    EXPECT_TRUE(pack->IsBundle());
    // Columns that the text leaves out count as zero, so they add no reward. The 2 hours of
    // rockets are 120 minutes.
    EXPECT_EQ(pack->ToRewardList(), (std::vector<Reward>{
                                        {RewardTypes::Coin,            500},
                                        {RewardTypes::Blender,         2  },
                                        {RewardTypes::ChiliBomb,       3  },
                                        {RewardTypes::UnlimitedRocket, 120},
    }));
    // The search for "bundle" heeds case, so an id in capitals isn't a bundle's.
    EXPECT_FALSE(FromJson<ShopProductData>(R"({"prod_id": "BUNDLE", "sku_id": "c1"})")->IsBundle());
}

TEST(ShopProductData, RefusesWhatNobodyCanSell)
{
    // In turn: no sku_id, a negative amount, hours that would make 6,000,000,000 minutes, and two
    // texts that aren't objects.
    for (const char* json : {R"({"prod_id": "coins"})", R"({"sku_id": "a", "coin": -5})",
                             R"({"sku_id": "a", "utnt": 100000000})", "[]", "7"})
        EXPECT_FALSE(FromJson<ShopProductData>(json)) << json;
}

TEST(ShopRequestData, NamesItsTrigger)
{
    EXPECT_EQ(ShopRequestData().DetailedShopOpenTrigger(), "Hud");
    EXPECT_EQ(
        (ShopRequestData{.Trigger = ShopOpenTrigger::Ego, .TriggerDetails = "2"}).DetailedShopOpenTrigger(),
        "Ego_2");
}

} // namespace
} // namespace game
