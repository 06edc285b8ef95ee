/*
 * Plays a store's part without taking money. Initialize() fills the list of products on sale, and
 * Sell() opens a popup in which the player picks an outcome. Finish() turns that outcome into a
 * Purchased or PurchaseFailed event after a pause. A paid purchase is first noted in the global
 * prefs and stays there until Confirm() removes it, so that TellUnconfirmed() can announce it
 * again. Until Initialize() has filled the list, Sell() reports products as unavailable.
 */
#include "economy/shop/PracticeStore.h"

#include "app/persistence/Prefs.h"
#include "app/time/DateProvider.h"
#include "economy/shop/IAPSerializer.h"
#include "engine/Frame.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>
#include <fmt/format.h>

namespace game {

namespace {

// The product and the transaction of each purchase that was never confirmed, one after the other.
constexpr std::string_view UnconfirmedKey = "practice_store_unconfirmed";
constexpr std::string_view SoldKey = "practice_store_sold";

constexpr Seconds PaymentTime = 0.8s;
constexpr Seconds Late = 15s;

} // namespace

// The result follows the order of the serializer's table, not that of productIds, and ids that the
// table lacks are left out without an error. The old list is cleared after the delay, so during a
// repeated call its products stay on sale.
Task<Result<std::vector<StoreProduct>>> PracticeStore::Initialize(std::vector<std::string> productIds)
{
    co_await Delay(PaymentTime);
    _products.clear();
    for (const ShopProductData& product : _serializer.GetDefaultShopProducts())
        if (std::ranges::find(productIds, product.SkuId) != productIds.end())
            _products.push_back({.Id = product.SkuId,
                                 .LocalizedPrice = product.Value,
                                 .LocalizedPriceText = product.Price,
                                 .IsoCurrencyCode = product.Currency});
    co_return _products;
}

void PracticeStore::TellUnconfirmed()
{
    // Unconfirmed() builds a new list, so a listener may call Confirm() while this loop runs.
    for (const StorePurchase& purchase : Unconfirmed())
        Purchased.Tell(purchase);
}

Task<> PracticeStore::Sell(std::string productId)
{
    const auto product = std::ranges::find(_products, productId, &StoreProduct::Id);
    if (product == _products.end()) {
        PurchaseFailed.Tell(productId, PurchaseFailureReason::ProductUnavailable);
        co_return;
    }
    // Holds its own copy of the id, since the popup may call it after Sell() has ended.
    const auto finish = [this, productId](PracticeOutcome outcome) { Launch(Finish(productId, outcome)); };
    const std::vector<ShopProductData> listed = _serializer.GetDefaultShopProducts();
    const auto named = std::ranges::find(listed, productId, &ShopProductData::SkuId);
    const Popup* const desk = co_await _popupManager.ShowAsyncAndStart(
        "practice_store", PracticeStorePopupData{.Product = named != listed.end() ? named->Name : productId,
                                                 .Price = product->LocalizedPriceText,
                                                 .OnDecided = finish});
    if (desk == nullptr)
        PurchaseFailed.Tell(productId, PurchaseFailureReason::PurchasingUnavailable);
}

Task<> PracticeStore::Finish(std::string productId, PracticeOutcome outcome)
{
    if (const auto* const reason = std::get_if<PurchaseFailureReason>(&outcome)) {
        co_await Delay(PaymentTime);
        PurchaseFailed.Tell(productId, *reason);
        co_return;
    }
    const auto payment = std::get<PracticePayment>(outcome);
    // Noted before the wait, so that TellUnconfirmed() finds the purchase even while its payment
    // is still on the way.
    const StorePurchase purchase = Note(productId);
    co_await Delay(payment == PracticePayment::PaidLate ? Late : PaymentTime);
    Purchased.Tell(purchase);
    // The second report carries the same transaction id, by which a listener can recognise the
    // repetition.
    if (payment == PracticePayment::PaidTwice)
        Purchased.Tell(purchase);
}

// Saves the purchase as paid, but not yet confirmed.
StorePurchase PracticeStore::Note(const std::string& productId)
{
    const int number = _globalPrefs.GetInt(SoldKey) + 1;
    // The raised number is flushed before an id is made from it, so that a restart doesn't lead to
    // the same number again.
    _globalPrefs.SetInt(SoldKey, number);
    _globalPrefs.ForceFlush();
    std::vector<StorePurchase> unconfirmed = Unconfirmed();
    // The moment keeps the ids of different devices apart.
    const auto moment = _dateProvider.Now().time_since_epoch().count();
    const StorePurchase purchase{.ProductId = productId,
                                 .TransactionId = fmt::format("practice_{}_{}", moment, number)};
    unconfirmed.push_back(purchase);
    SetUnconfirmed(unconfirmed);
    return purchase;
}

void PracticeStore::Confirm(const StorePurchase& purchase)
{
    std::vector<StorePurchase> unconfirmed = Unconfirmed();
    // Compares transactions, not products: another purchase of the same product stays noted.
    // Confirming a purchase twice changes nothing.
    std::erase_if(unconfirmed,
                  [&](const StorePurchase& noted) { return noted.TransactionId == purchase.TransactionId; });
    SetUnconfirmed(unconfirmed);
}

std::vector<StorePurchase> PracticeStore::Unconfirmed() const
{
    std::vector<StorePurchase> purchases;
    const auto texts = _globalPrefs.GetStringArray(UnconfirmedKey);
    // Reads pairs of product and transaction, in the order in which SetUnconfirmed() writes them.
    // A last text without a partner is ignored: of five texts, i takes the values 0 and 2, and the
    // fifth is dropped.
    for (std::size_t i = 0; texts && i + 1 < texts->size(); i += 2)
        purchases.push_back({.ProductId = (*texts)[i], .TransactionId = (*texts)[i + 1]});
    return purchases;
}

void PracticeStore::SetUnconfirmed(const std::vector<StorePurchase>& purchases)
{
    std::vector<std::string> texts;
    for (const StorePurchase& purchase : purchases) {
        texts.push_back(purchase.ProductId);
        texts.push_back(purchase.TransactionId);
    }
    _globalPrefs.SetStringArray(UnconfirmedKey, std::move(texts));
}

} // namespace game
