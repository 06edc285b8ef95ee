#pragma once

#include "engine/container/Inject.h"

#include <string>

namespace game {

using namespace engine;

class PurchaseLedger;
class UserPrefs;
struct ShopProductData;

// Gives the player what he has bought, and remembers his largest pack of coins.
class IAPProductProvider {
public:
    // Adds what is in the product to what the player owns, unclaimed.
    void Provide(const ShopProductData& product, const std::string& transactionId);

    bool HasPurchasedAnyItem() const;
    // Coins of the largest pack that was ever bought.
    int LastPurchasedCoinAmount() const;

private:
    PurchaseLedger& _purchaseLedger = inject;
    UserPrefs& _userPrefs = inject;
};

} // namespace game
