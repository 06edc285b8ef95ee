#pragma once

#include "economy/shop/ShopProductData.h"

#include <string>

namespace game {

// Signals for reports. The common scene declares them.

// The shop was closed.
struct AnalyticsShopSignal {
    // In seconds.
    float TimeSpent = 0;
    std::string Trigger;
    // The player has looked at all offers.
    bool MoreOffers = false;
};

// Data of a purchase, however it ended.
struct AnalyticsPurchase {
    double Price = 0;
    // ISO 4217.
    std::string Currency;
    ShopProductData ProductData;
    // See ShopRequestData::DetailedShopOpenTrigger(). Empty if the store has told the purchase by itself.
    std::string Trigger;
    // In seconds, from the touch on the button. 0 if the store has told the purchase by itself.
    float TimeSpent = 0;
    int PackageCoinAmount = 0;
    int PackageEnergyAmount = 0;
    // In the format of RewardReport.
    std::string PackageInventory;
    std::string PackageInventoryUnlimited;
    std::string PackageName;
};

struct AnalyticsPurchaseSuccessSignal : AnalyticsPurchase {
    std::string TransactionId;
};

struct AnalyticsPurchaseFailSignal : AnalyticsPurchase {
    // The name of a PurchaseFailureReason.
    std::string FailReason;
};

} // namespace game
