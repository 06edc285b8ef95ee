/*
 * Builds the list of products by laying the cached store prices over the rows of the table,
 * matched by SKU. The table alone decides which products there are and in what order; the cache
 * only replaces prices, so losing it costs nothing but their freshness. ReadProducts() serves both
 * the game and the content check, so both refuse the same rows. New prices are turned into bytes
 * at once and written on another thread.
 */
#include "economy/shop/IAPSerializer.h"

#include "app/bundles/AssetBundleManager.h"
#include "economy/shop/BinaryJson.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/assets/ContentCheck.h"
#include "engine/device/Folders.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <future>
#include <nlohmann/json.hpp>

namespace game {

namespace {

namespace fs = std::filesystem;

constexpr std::string_view IAPSerializerTag = "IAPSerializer";
constexpr std::string_view ProductsKey = "shop_products_default";
constexpr std::string_view DefaultCurrency = "USD";

// Calls back with each row that can be sold, and with what is wrong with the others.
template <class Add, class Refuse>
void ReadProducts(std::string_view table, const Add& add, const Refuse& refuse)
{
    // A table that is no array throws to the caller, whereas a fault within a row goes to refuse
    // and the next row is read.
    const Json rows = ParseJson(table);
    if (!rows.is_array())
        throw JsonError("a list of products was expected");
    std::vector<std::string> known;
    int number = 0;
    for (const Json& row : rows) {
        // Counts faulty rows as well, from 1, so the number fits the table.
        ++number;
        try {
            auto product = row.get<ShopProductData>();
            // The first row with a SKU wins, as purchases are matched by SKU alone.
            if (std::ranges::find(known, product.SkuId) != known.end())
                throw JsonError("there are several products " + product.SkuId);
            // Has to precede add, which moves the product away.
            known.push_back(product.SkuId);
            add(std::move(product));
        } catch (const std::exception& error) {
            refuse(fmt::format("row {}: {}", number, error.what()));
        }
    }
}

// Stricter than the game, which also accepts products without a price or content.
void CheckShopProducts(ContentCheck& check)
{
    const auto* const table = check.Find<TextAsset>(ProductsKey);
    if (table == nullptr)
        return;
    check.Where = ProductsKey;
    ReadProducts(
        table->Text,
        [&](const ShopProductData& product) {
            if (product.Price.empty() || product.Value <= 0)
                check.Refuse("{} needs a price", product.SkuId);
            if (product.ToRewardList().empty())
                check.Refuse("{} has nothing in it", product.SkuId);
        },
        [&](const std::string& problem) { check.Refuse("{}", problem); });
}
REGISTER_CHECK(CheckShopProducts);

} // namespace

std::vector<ShopProductData> IAPSerializer::GetDefaultShopProducts() const
{
    // Stays empty if the table as a whole can't be read, since that is found out before the first
    // row.
    std::vector<ShopProductData> products;
    if (const auto* const table = _assetBundleManager.LoadAsset<TextAsset>(ProductsKey))
        try {
            ReadProducts(
                table->Text, [&](ShopProductData product) { products.push_back(std::move(product)); },
                [](const std::string& problem) { Log::E(IAPSerializerTag, "{}, {}", ProductsKey, problem); });
        } catch (const JsonError& error) {
            Log::E(IAPSerializerTag, "{}: {}", ProductsKey, error.what());
        }
    return products;
}

std::vector<ShopProductWrapper> IAPSerializer::GetShopProducts() const
{
    const std::vector<CachedPrice> cached = GetCachedShopPrices();
    std::vector<ShopProductWrapper> products;
    for (ShopProductData& data : GetDefaultShopProducts()) {
        ShopProductWrapper& product = products.emplace_back(
            ShopProductWrapper{.Value = data.Value, .Price = data.Price, .Currency = data.Currency});
        const auto price = std::ranges::find(cached, data.SkuId, &CachedPrice::SkuId);
        if (price != cached.end()) {
            // Text, number and currency are replaced together, so that they always belong to the
            // same price.
            product.Value = price->Value;
            product.Price = price->Price;
            product.Currency = price->Currency;
        }
        // Comes after the cache, whose currency may be empty as well.
        if (product.Currency.empty())
            product.Currency = DefaultCurrency;
        // Moved last, because the search above still needs the SKU.
        product.ProductData = std::move(data);
    }
    return products;
}

fs::path IAPSerializer::CacheFile() const
{
    return _folders.Data / "saves" / "shop_prices_cached.bin";
}

std::vector<IAPSerializer::CachedPrice> IAPSerializer::GetCachedShopPrices() const
{
    const std::optional<std::string> content = fs::exists(CacheFile()) ? ReadFile(CacheFile()) : std::nullopt;
    if (!content) {
        // Normal on the first start, before the store has ever told its prices.
        Log::D(IAPSerializerTag, "Used default prices.");
        return {};
    }
    try {
        // Local to the try block: if an entry can't be read, the ones before it are dropped, too,
        // and the table's prices are used throughout.
        std::vector<CachedPrice> prices;
        for (const Json& price : ReadBinaryJson(*content))
            ColumnsFromJson(price, prices.emplace_back());
        Log::D(IAPSerializerTag, "Used cached prices.");
        return prices;
    } catch (const std::exception& error) {
        Log::W(IAPSerializerTag, "The cached prices can't be read: {}", error.what());
        return {};
    }
}

// The bytes are made before the thread starts, so the products may change while it writes.
void IAPSerializer::UpdateShopPrices(const std::vector<ShopProductWrapper>& shopProducts)
{
    Json prices = Json::array();
    for (const ShopProductWrapper& product : shopProducts)
        ColumnsToJson(prices.emplace_back(), CachedPrice{.SkuId = product.ProductData.SkuId,
                                                         .Price = product.Price,
                                                         .Value = product.Value,
                                                         .Currency = product.Currency});
    Launch(Write(WriteBinaryJson(prices)));
}

// The game doesn't wait for the disk.
Task<> IAPSerializer::Write(std::string content)
{
    // Captures nothing, so the thread doesn't touch the serializer. An error in creating the
    // folder isn't looked at here.
    const auto write = [](const fs::path& file, const std::string& bytes) {
        std::error_code error;
        fs::create_directories(file.parent_path(), error);
        return WriteFile(file, bytes);
    };
    // The destructor of a future from std::async waits for its thread. It is therefore kept until
    // the write has finished; dropping it at once would stop the game for the disk.
    const std::future<bool> writing = std::async(std::launch::async, write, CacheFile(), std::move(content));
    // Waiting for 0s only asks for the state.
    co_await Until([&] { return writing.wait_for(0s) == std::future_status::ready; });
}

} // namespace game
