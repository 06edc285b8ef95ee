#pragma once

#include "engine/container/Inject.h"

#include <string>

namespace game {

using namespace engine;

class DatabaseManager;
class RewardManager;
class UserPrefs;
struct ShopProductData;

// Hands out what was paid for, and remembers that. Each purchase is handed out once, however often the store
// tells it and whenever the game is killed.
class IAPProductProvider {
public:
    // Whether that purchase has been handed out.
    bool HasProvided(const std::string& transactionId) const;
    // Adds what is in the product to what the player owns, unclaimed. False while the disk doesn't take it:
    // then only the store still knows for certain that the player has paid.
    [[nodiscard]] bool Provide(const ShopProductData& product, const std::string& transactionId);

    bool HasPurchasedAnyItem() const;
    // Coins of the largest pack that was ever bought.
    int LastPurchasedCoinAmount() const;

private:
    DatabaseManager& _databaseManager = inject;
    RewardManager& _rewardManager = inject;
    UserPrefs& _userPrefs = inject;
};

} // namespace game
