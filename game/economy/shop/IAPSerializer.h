#pragma once

#include "economy/shop/ShopProductData.h"
#include "engine/tasks/Task.h"

#include <filesystem>
#include <string>
#include <vector>

namespace engine {
struct Folders;
}

namespace game {

class AssetBundleManager;

// A product as it is sold now.
struct ShopProductWrapper {
    ShopProductData ProductData;
    double Value = 0;
    std::string Price;
    // ISO 4217.
    std::string Currency;
    // The store sells it.
    bool IsAvailable = false;
};

// Reads the products of the shop, and keeps the store's latest prices on the device, so that the shop has
// prices before the store answers.
class IAPSerializer {
public:
    // The rows of the table "shop_products_default", in order. Faulty ones are logged and left out.
    std::vector<ShopProductData> GetDefaultShopProducts() const;
    // Uses the cached prices, or else those of the table.
    std::vector<ShopProductWrapper> GetShopProducts() const;

    // Remembers the prices for the next start.
    void UpdateShopPrices(const std::vector<ShopProductWrapper>& shopProducts);

private:
    struct CachedPrice {
        std::string SkuId = column("sku_id");
        std::string Price = column("price");
        double Value = column("value");
        std::string Currency = column("currency");
    };

    std::vector<CachedPrice> GetCachedShopPrices() const;
    Task<> Write(std::string content);
    std::filesystem::path CacheFile() const;

    AssetBundleManager& _assetBundleManager = inject;
    Folders& _folders = inject;
};

} // namespace game
