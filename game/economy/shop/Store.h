#pragma once

#include "engine/container/Listeners.h"
#include "engine/data/Result.h"
#include "engine/tasks/Task.h"

#include <string>
#include <vector>

namespace game {

using namespace engine;

// Why nothing was bought. Reports have the names.
enum class PurchaseFailureReason {
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
    Unknown
};

// A product as the store describes it.
struct StoreProduct {
    std::string Id;
    double LocalizedPrice = 0;
    // Formatted by the store.
    std::string LocalizedPriceText;
    // ISO 4217.
    std::string IsoCurrencyCode;
    bool IsAvailableToPurchase = true;
};

struct StorePurchase {
    std::string ProductId;
    std::string TransactionId;
};

// Takes real money for products that can be bought again and again. Each platform has its own; a scene
// without a Store sells nothing.
//
// A purchase is over when the game has confirmed it. Until then it is told again after each start, so that
// nobody pays for nothing. So purchases may come late, more than once, or without a Buy() in this run.
class Store {
public:
    Listeners<const StorePurchase&> Purchased;
    // With the product's id.
    Listeners<const std::string&, PurchaseFailureReason> PurchaseFailed;

    // The answer leaves out what the store doesn't know. An error says why it can't be reached.
    virtual Task<Result<std::vector<StoreProduct>>> Initialize(std::vector<std::string> productIds) = 0;
    // Tells all purchases that were never confirmed.
    virtual void TellUnconfirmed() = 0;

    // Leads the player through the payment. One of the listeners hears how that ends.
    virtual void Buy(std::string productId) = 0;
    // Tells the store that the player has got the purchase, so that it isn't told again.
    virtual void Confirm(const StorePurchase& purchase) = 0;

protected:
    ~Store() = default;
};

} // namespace game
