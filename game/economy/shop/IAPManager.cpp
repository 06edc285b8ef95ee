/*
 * Carries a purchase from the touch of a button to the reward. Products come with cached or table
 * prices first, and the store's own replace them once it is initialized. BuyProductId() hands a
 * purchase to the store, whose answer arrives later in OnPurchased() or OnPurchaseFailed() and is
 * matched to _request by its SKU. Answers may also belong to earlier purchases, so _request,
 * _isStartingPurchase and _startedPurchases tell whom an answer concerns. They can change during a
 * co_await.
 */
#include "economy/shop/IAPManager.h"

#include "app/BuildData.h"
#include "app/persistence/DatabaseManager.h"
#include "economy/RewardManager.h"
#include "economy/shop/IAPProductProvider.h"
#include "economy/shop/LoadingPopup.h"
#include "economy/shop/PurchaseLedger.h"
#include "economy/shop/PurchaseReporter.h"
#include "economy/shop/PurchaseSuccessfulPopup.h"
#include "economy/shop/ShopSignals.h"
#include "engine/Enumerators.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/container/SignalBus.h"
#include "online/InternetConnectivity.h"
#include "online/OnlineSignals.h"
#include "ui/popups/InfoPopup.h"
#include "ui/popups/PopupManager.h"

#include <algorithm>
#include <utility>

namespace game {

namespace {

constexpr std::string_view IAPManagerTag = "IAPManager";
constexpr std::chrono::seconds CheckTimeout{10};

} // namespace

// The products are read before the store is looked for, so the shop has its list even without one.
// _isInitialized stays false then, which keeps StartPurchase() from using the null _store.
void IAPManager::Initialize()
{
    _shopProducts = _serializer.GetShopProducts();
    if (_store == nullptr) {
        Log::I(IAPManagerTag, "There is no store, so nothing can be bought.");
        return;
    }
    _store->Purchased.Add(this, &IAPManager::OnPurchased);
    _store->PurchaseFailed.Add(this, &IAPManager::OnPurchaseFailed);
    _bus.Subscribe(this, &IAPManager::OnConnectivityChanged);
    Launch(InitializePurchasing());
}

Task<> IAPManager::InitializePurchasing()
{
    Log::D(IAPManagerTag, "Purchasing Initializing...");
    // Set before the first co_await, so that a connectivity signal during the wait doesn't start a
    // second attempt.
    _initializationInProgress = true;
    // The result isn't used: the store is asked even if the check fails.
    co_await _connection.Check(CheckTimeout);
    std::vector<std::string> productIds;
    for (const ShopProductWrapper& product : _shopProducts)
        productIds.push_back(product.ProductData.SkuId);
    const auto answer = co_await _store->Initialize(std::move(productIds));
    // Cleared for success and failure alike. It releases purchases held in StartPurchase() and
    // lets the next connectivity signal try again.
    _initializationInProgress = false;
    if (!answer) {
        // The next attempt follows when the connection comes back.
        Log::W(IAPManagerTag, "OnInitializeFailed! {}", answer.Error());
        co_return;
    }
    // Prices come before the flag and the signal, so that listeners of PurchasingInitialized read
    // the store's prices.
    TakePrices(*answer);
    _isInitialized = true;
    Launch(_purchaseReporter.SendPending());
    PurchasingInitialized.Tell();
    Log::D(IAPManagerTag, "Purchasing Initialized!");
    // Comes last, so that purchases left over from earlier are reported with the store's price and
    // currency.
    _store->TellUnconfirmed();
}

// Ids that aren't in the table are skipped. A product that the store doesn't mention keeps its
// cached or table price and stays unavailable, so StartPurchase() refuses it. The whole list is
// cached, unchanged prices included.
void IAPManager::TakePrices(const std::vector<StoreProduct>& storeProducts)
{
    for (const StoreProduct& told : storeProducts)
        if (ShopProductWrapper* const product = FindProduct(told.Id)) {
            product->Value = told.LocalizedPrice;
            product->Price = told.LocalizedPriceText;
            product->Currency = told.IsoCurrencyCode;
            product->IsAvailable = told.IsAvailableToPurchase;
            Log::D(IAPManagerTag, "{} -> {} ({} ({}))", told.Id, told.LocalizedPrice, told.LocalizedPriceText,
                   told.IsoCurrencyCode);
        }
    _serializer.UpdateShopPrices(_shopProducts);
}

void IAPManager::OnConnectivityChanged(const InternetConnectivityStatusChangedSignal& signal)
{
    if (signal.IsOnline && !_isInitialized && !_initializationInProgress)
        Launch(InitializePurchasing());
}

void IAPManager::OnShopDismissed()
{
    --_openShops;
    // A request that OnPurchased() has taken out already keeps its action.
    if (_request)
        _request->Shop.PostPurchaseAction = {};
}

Task<bool> IAPManager::BuyProductId(std::string skuId, ShopRequestData request)
{
    // Ignores touches while an earlier one is still starting its purchase.
    if (_isStartingPurchase)
        co_return false;
    // There is no co_await between the test and this line, so a second touch can't slip in.
    // IsAwaitingAnother() relies on the flag, too, while _request is still empty.
    _isStartingPurchase = true;
    const bool isStarted = co_await StartPurchase(std::move(skuId), std::move(request));
    _isStartingPurchase = false;
    co_return isStarted;
}

// Offline, a purchase isn't held: the player hears of the failure instead of waiting for an
// initialization that may take long.
bool IAPManager::ShouldHoldPurchaseRequest() const
{
    return _initializationInProgress && _connection.IsOnline();
}

Task<bool> IAPManager::StartPurchase(std::string skuId, ShopRequestData request)
{
    // Tells a ShowFailure() that is still checking the connection that its purchase is no longer
    // the latest.
    ++_startedPurchases;
    // If the earlier purchase is answered after this, TakeRequest() finds nothing for it and it is
    // reported without trigger or time.
    _request.reset();
    // The loading popup covers the buttons before anything else happens, so that nobody buys twice.
    co_await ShowLoading();
    co_await Until([this] { return !ShouldHoldPurchaseRequest(); });

    if (!_isInitialized) {
        Log::D(IAPManagerTag, "{} can't be bought: the store is not initialized.", skuId);
        co_await ShowFailure();
        if (_connection.IsOnline())
            Log::W(IAPManagerTag, "Have internet connection but failed to purchase.");
        co_return false;
    }
    // Looked up after the waiting, because initialization is what makes products available.
    const ShopProductWrapper* const product = FindProduct(skuId);
    if (product == nullptr || !product->IsAvailable) {
        // Trying again, as ShowFailure() asks the player to, wouldn't help.
        Log::E(IAPManagerTag,
               "Not purchasing product, either is not found or is not available for purchase ({})", skuId);
        EndLoading();
        co_return false;
    }
    Log::D(IAPManagerTag, "Purchasing product asynchronously: '{}'", skuId);
    // Stored before Buy(), so that even an immediate answer finds it. The clock starts here, which
    // keeps the wait for the popup and the store out of the reported time.
    _request = Request{.SkuId = skuId, .Shop = std::move(request), .Time = Time::UnscaledNow()};
    _store->Buy(std::move(skuId));
    co_return true;
}

// The store keeps the purchase until it is confirmed, so the player gets it first.
void IAPManager::OnPurchased(const StorePurchase& purchase)
{
    // Stands before the early returns, so that none of them leaves the shop covered.
    if (!IsAwaitingAnother(purchase.ProductId))
        EndLoading();
    const ShopProductWrapper* const product = FindProduct(purchase.ProductId);
    if (product == nullptr) {
        // It isn't confirmed, so the store tells it again after a later start, when the table may
        // have the product.
        Log::E(IAPManagerTag, "Nobody knows what is in {}, which was paid for.", purchase.ProductId);
        return;
    }
    // This progress is about to be deleted. The store reports the purchase again to the next one.
    if (_databaseManager.IsUserDbCondemned())
        return;
    // The same transaction can come again if its confirmation was held back or got lost. It is
    // confirmed without giving the content twice.
    if (_purchaseLedger.HasGiven(purchase.TransactionId)) {
        Log::I(IAPManagerTag, "{} was given already.", purchase.TransactionId);
        ConfirmIfStored(purchase);
        return;
    }
    const Request request = TakeRequest(purchase.ProductId);
    _iapProductProvider.Provide(product->ProductData, purchase.TransactionId);
    ConfirmIfStored(purchase);
    Log::I(IAPManagerTag, "Content is given for product: {}", purchase.ProductId);

    Launch(_purchaseReporter.SendPending());
    _bus.Fire(AnalyticsPurchaseSuccessSignal{Report(*product, request), purchase.TransactionId});
    Launch(ShowPurchase(product->ProductData, request.Shop));
    ProductPurchased.Tell(product->ProductData);
}

// The ledger is asked as a whole, not for this transaction. An unconfirmed purchase comes again,
// and HasGiven() then decides whether to give it or only to confirm it.
void IAPManager::ConfirmIfStored(const StorePurchase& purchase)
{
    if (_purchaseLedger.IsStored())
        _store->Confirm(purchase);
}

void IAPManager::OnPurchaseFailed(const std::string& productId, PurchaseFailureReason reason)
{
    Log::I(IAPManagerTag, "{} wasn't bought: {}", productId, NameOf(reason));
    // Has to be asked before TakeRequest() empties _request. If the store refuses "a" while
    // Buy("a") is still running, the answer is false here; afterwards _isStartingPurchase would
    // make it true, and the player would never be told.
    const bool isAwaitingAnother = IsAwaitingAnother(productId);
    const Request request = TakeRequest(productId);
    if (const ShopProductWrapper* const product = FindProduct(productId))
        _bus.Fire(AnalyticsPurchaseFailSignal{Report(*product, request), std::string(NameOf(reason))});
    if (!isAwaitingAnother)
        Launch(ShowFailure());
}

// Before the request is handed to the store, whatever that tells is about earlier purchases.
bool IAPManager::IsAwaitingAnother(std::string_view skuId) const
{
    // With a request for "a", this is true for "b" and false for "a".
    return _request ? _request->SkuId != skuId : _isStartingPurchase;
}

IAPManager::Request IAPManager::TakeRequest(const std::string& skuId)
{
    // Taking it out means that a second answer for the same product gets an empty request. That
    // one has no Time, by which Report() knows it.
    if (_request && _request->SkuId == skuId)
        return *std::exchange(_request, std::nullopt);
    return {};
}

AnalyticsPurchase IAPManager::Report(const ShopProductWrapper& product, const Request& request)
{
    const ShopProductData& data = product.ProductData;
    const RewardReport contents = GetJson(data.ToRewardList());
    return {.Price = product.Value,
            .Currency = product.Currency,
            .ProductData = data,
            .Trigger = request.Time ? request.Shop.DetailedShopOpenTrigger() : "",
            .TimeSpent = request.Time ? (Time::UnscaledNow() - *request.Time).count() : 0,
            .PackageCoinAmount = data.Coin,
            .PackageEnergyAmount = data.Energy,
            .PackageInventory = contents.Limited,
            .PackageInventoryUnlimited = contents.Unlimited,
            .PackageName = data.Name};
}

// The pointer leads into _shopProducts, which is filled once in Initialize() and not resized
// later, so it stays valid across a co_await.
ShopProductWrapper* IAPManager::FindProduct(std::string_view skuId)
{
    const auto product = std::ranges::find(
        _shopProducts, skuId, [](const ShopProductWrapper& sold) { return sold.ProductData.SkuId; });
    return product != _shopProducts.end() ? &*product : nullptr;
}

// The player owns the purchase already; the popup only decides when he sees it.
Task<> IAPManager::ShowPurchase(ShopProductData product, ShopRequestData request)
{
    // Copied out before the product is moved into the popup's data.
    const std::vector<Reward> rewards = product.ToRewardList();
    PurchaseSuccessfulPopupData data{.PurchasedProducts = std::move(product),
                                     .Trigger = request.Trigger,
                                     .OnPurchaseClaimed = std::move(request.PostPurchaseAction)};
    // Provide() left the rewards unclaimed. If the popup can't be shown, nobody else would claim
    // them, so it is done here.
    if (co_await _popupManager.ShowAsyncAndStart("purchase_successful", std::move(data)) == nullptr)
        _rewardManager.ClaimRewards(rewards);
}

Task<> IAPManager::ShowFailure()
{
    // The check may take up to CheckTimeout. If the count was 3 and is 4 afterwards, the loading
    // popup belongs to the newer purchase and has to stay.
    const int purchase = _startedPurchases;
    // Don't blame the connection if there is no address to check it.
    const bool isOffline = !_buildData.ConnectivityCheck.empty() && !co_await _connection.Check(CheckTimeout);
    // A player who already buys something else would take this for its end, and pay again.
    if (purchase != _startedPurchases)
        co_return;
    EndLoading();
    if (_openShops > 0)
        _popupManager.Show("info",
                           isOffline ? InfoPopupData::NoConnection() : InfoPopupData::PurchaseFailed());
}

Task<> IAPManager::ShowLoading()
{
    // _loading holds a single popup. Overwriting it would leave an earlier one on the screen until
    // its own timeout.
    EndLoading();
    _loading = co_await _popupManager.ShowAsyncAndStart("loading", LoadingPopupData());
}

// Doesn't wait for the popup to close. A second call finds the handle empty and does nothing.
void IAPManager::EndLoading()
{
    if (_loading)
        Launch(_loading->Dismiss());
    _loading = {};
}

} // namespace game
