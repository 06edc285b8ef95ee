#pragma once

#include "economy/shop/IAPSerializer.h"
#include "economy/shop/ShopRequestData.h"
#include "economy/shop/Store.h"
#include "engine/Types.h"
#include "engine/container/Hooks.h"
#include "engine/scene/Handle.h"

#include <optional>

namespace game {

class DatabaseManager;
class IAPProductProvider;
class InternetConnectivity;
class Popup;
class PopupManager;
class PurchaseLedger;
class PurchaseReporter;
class RewardManager;
struct AnalyticsPurchase;
struct BuildData;
struct InternetConnectivityStatusChangedSignal;

// Sells for real money: asks the store for its prices, starts purchases and hands out what was paid for, also
// when that comes late or unasked. Nothing else in the game talks to the store.
class IAPManager : public Initializable {
public:
    void Initialize() override;

    // In the order of the shop's table. References to the products stay valid.
    const std::vector<ShopProductWrapper>& ShopProducts() const { return _shopProducts; }
    // Whether the store answers, and has told its prices.
    bool IsInitialized() const { return _isInitialized; }
    Listeners<> PurchasingInitialized;

    // True when the store has taken over. If not, the player has been told why, unless another purchase is
    // still being started or the store doesn't sell the product.
    Task<bool> BuyProductId(std::string skuId, ShopRequestData request);
    // A purchase has been added to the inventory.
    Listeners<const ShopProductData&> ProductPurchased;

    // Each shop has to call both. The player is only told of failed purchases while a shop is open. Closing
    // it drops the PostPurchaseAction of a purchase that isn't finished.
    void OnShopOpened() { ++_openShops; }
    void OnShopDismissed();

private:
    Task<> InitializePurchasing();
    void TakePrices(const std::vector<StoreProduct>& storeProducts);
    void OnConnectivityChanged(const InternetConnectivityStatusChangedSignal& signal);

    bool ShouldHoldPurchaseRequest() const;
    // A purchase that the store is asked for.
    struct Request {
        std::string SkuId;
        ShopRequestData Shop{.Trigger = ShopOpenTrigger::None};
        std::optional<Seconds> Time;
    };
    Task<bool> StartPurchase(std::string skuId, ShopRequestData request);
    void OnPurchased(const StorePurchase& purchase);
    // Otherwise the store tells the purchase again after the next start.
    void ConfirmIfStored(const StorePurchase& purchase);
    void OnPurchaseFailed(const std::string& productId, PurchaseFailureReason reason);
    // Whether the player waits for another purchase than this. The shop stays covered then, and he isn't told
    // of a failure, or he may buy again what is about to come.
    bool IsAwaitingAnother(std::string_view skuId) const;
    // Takes out the request for this product. Empty if the purchase wasn't started in this run of the game.
    Request TakeRequest(const std::string& skuId);
    static AnalyticsPurchase Report(const ShopProductWrapper& product, const Request& request);

    // Null where there is no such product.
    ShopProductWrapper* FindProduct(std::string_view skuId);

    Task<> ShowPurchase(ShopProductData product, ShopRequestData request);
    Task<> ShowFailure();
    Task<> ShowLoading();
    void EndLoading();

    BuildData& _buildData = inject;
    DatabaseManager& _databaseManager = inject;
    IAPProductProvider& _iapProductProvider = inject;
    IAPSerializer& _serializer = inject;
    InternetConnectivity& _connection = inject;
    PopupManager& _popupManager = inject;
    PurchaseLedger& _purchaseLedger = inject;
    PurchaseReporter& _purchaseReporter = inject;
    RewardManager& _rewardManager = inject;
    SignalBus& _bus = inject;
    Store* _store = inject;

    std::vector<ShopProductWrapper> _shopProducts;
    bool _isInitialized = false;
    bool _initializationInProgress = false;
    bool _isStartingPurchase = false;

    std::optional<Request> _request;
    int _startedPurchases = 0;
    int _openShops = 0;
    Handle<Popup> _loading;
};

} // namespace game
