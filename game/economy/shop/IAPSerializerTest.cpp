/*
 * Checks the binary form of the cache, the way table and cached prices are merged, and the writing
 * of prices. The serializer's tests run on a Shop, which ships a table as an asset bundle and puts
 * the resulting products into one line of text, so that a single comparison covers their order,
 * prices and currencies.
 */
#include "economy/shop/IAPSerializer.h"

#include "app/bundles/AssetBundleManager.h"
#include "economy/shop/BinaryJson.h"
#include "economy/shop/ProductCard.h"
#include "engine/storage/Files.h"
#include "engine/testing/CaughtLog.h"
#include "engine/text/Localization.h"
#include "testing/TestProcess.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace game {
namespace {

TEST(BinaryJson, HasItsForm)
{
    const Json json = ParseJson(R"([{"a": "é", "b": 0.5, "c": null, "d": true}])");
    const std::string bytes = WriteBinaryJson(json);
    // The length is given because the literal contains zeros, which would end it otherwise.
    EXPECT_EQ(bytes, std::string("\1\1\0\0\0"
                                 "\2\4\0\0\0"
                                 "\1a\3\2\xC3\xA9"
                                 "\1b\4\0\0\0\0\0\0\xE0\x3F"
                                 "\1c\5"
                                 "\1d\6\1",
                                 34));
    // Whatever follows the value is ignored.
    EXPECT_EQ(ReadBinaryJson(bytes + "what was there before"), json);

    // The texts above are short; this length doesn't fit into a single byte.
    const Json longText = std::string(300, 'x');
    EXPECT_EQ(ReadBinaryJson(WriteBinaryJson(longText)), longText);
    EXPECT_EQ(WriteBinaryJson(longText).substr(0, 3), "\3\xAC\2");
}

TEST(BinaryJson, RefusesDamage)
{
    const std::string bytes = WriteBinaryJson(ParseJson(R"([{"a": "text", "b": 0.5}])"));
    // Cuts the bytes at each length from 0 to one short of the whole. The size is printed to show
    // which cut got through.
    for (std::size_t size = 0; size < bytes.size(); ++size)
        EXPECT_THROW(ReadBinaryJson(bytes.substr(0, size)), JsonError) << size;
    for (const std::string& bad :
         {std::string("\7"), std::string("\1\xFF\xFF\xFF\x7F", 5), std::string("\1\xFF\xFF\xFF\xFF", 5),
          std::string("\3\xFF\xFF\xFF\xFF\xFF")})
        EXPECT_THROW(ReadBinaryJson(bad), JsonError);
    // A thousand levels, each opening the next, have to end in a JsonError and not in an exhausted
    // stack.
    std::string deep;
    for (int i = 0; i < 1000; ++i)
        deep += std::string("\1\1\0\0\0", 5);
    EXPECT_THROW(ReadBinaryJson(deep), JsonError);
}

// A shop with a table of the test's own.
struct Shop : TestProcess {
    Shop() : TestProcess([](Container& process) { process.Add<IAPSerializer>(); }) {}

    // Each table gets a bundle with a new name, "shopx", then "shopxx", and the previous one is
    // unloaded first. A failed assertion only leaves this function, not the test that called it.
    void SetTable(const std::string& table)
    {
        Get<AssetBundleManager>().UnloadAssetBundle(_bundle);
        _bundle += "x";
        ShipBundle(_bundle, {std::pair("shop_products_default.data.json", table)});
        const Task<bool> loading = Get<AssetBundleManager>().LoadAssetBundle(_bundle);
        ASSERT_TRUE(WaitUntil([&] { return loading.IsFinished(); }) && loading.Result());
    }

    // Reads table and cache afresh with each call, so a change of either shows up at once.
    std::string Prices()
    {
        std::string prices;
        for (const ShopProductWrapper& product : Get<IAPSerializer>().GetShopProducts())
            prices += fmt::format("{} {} {}, ", product.ProductData.SkuId, product.Price, product.Currency);
        return prices;
    }

private:
    std::string _bundle = "shop";
};

TEST(IAPSerializer, RemembersThePricesOfTheStore)
{
    Shop shop;
    shop.SetTable(R"([{"sku_id": "a", "price": "$1"}, {"sku_id": "b", "price": "£2", "currency": "GBP"}])");
    EXPECT_EQ(shop.Prices(), "a $1 USD, b £2 GBP, ");

    std::vector<ShopProductWrapper> products = shop.Get<IAPSerializer>().GetShopProducts();
    products[0].Price = "1 €";
    products[0].Currency = "EUR";
    shop.Get<IAPSerializer>().UpdateShopPrices(products);
    // The file is written in the background, so the test asks until the new price appears.
    ASSERT_TRUE(shop.WaitUntil([&] { return shop.Prices() == "a 1 € EUR, b £2 GBP, "; }));

    // Products come and go and change their places.
    shop.SetTable(R"([{"sku_id": "c", "price": "$3"}, {"sku_id": "a", "price": "$1"}])");
    // "c" isn't in the cache and keeps the table's price; "b" is only in the cache and doesn't
    // appear.
    EXPECT_EQ(shop.Prices(), "c $3 USD, a 1 € EUR, ");

    // A damaged cache brings back the table's price for "a".
    ASSERT_TRUE(WriteFile(shop.folders.Data / "saves/shop_prices_cached.bin", "\1\5"));
    EXPECT_EQ(shop.Prices(), "c $3 USD, a $1 USD, ");
}

TEST(IAPSerializer, LeavesOutWhatCannotBeSold)
{
    engine::testing::CaughtLog log;
    Shop shop;
    shop.SetTable(
        R"([{"sku_id": "a"}, {"coin": 5}, {"sku_id": "a"}, {"sku_id": "b", "coin": -1}, {"sku_id": "c"}])");
    // The second row has no SKU, the third repeats "a" and the fourth has negative coins. The
    // double spaces are the empty prices.
    EXPECT_EQ(shop.Prices(), "a  USD, c  USD, ");
    shop.SetTable(R"({"sku_id": "a"})");
    EXPECT_EQ(shop.Prices(), "");
    // The repeated "a" is row 3 only if the faulty row before it is counted.
    EXPECT_NE(log.Take().find("row 3"), std::string::npos);
}

TEST(ProductCard, WritesPrices)
{
    TestProcess process;
    auto& localization = process.Get<Localization>();
    EXPECT_EQ(GetPriceText(4.99, "USD", localization), "$4.99");
    // SEK is written as its code with a space, while the others get a sign in front.
    EXPECT_EQ(GetPriceText(1234.5, "SEK", localization), "SEK 1,234.50");
    EXPECT_EQ(GetPriceText(120, "JPY", localization), "¥120.00");
}

} // namespace
} // namespace game
