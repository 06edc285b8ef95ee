#pragma once

#include "economy/shop/PracticeStorePopup.h"
#include "economy/shop/Store.h"

namespace game {

class DateProvider;
class GlobalPrefs;
class IAPSerializer;
class PopupManager;

// Stands in for the platform's store where there is none, so that purchases can be tried out. It tells the
// player so, and charges no money. It sells the products of the shop's table at the prices given there. The
// player chooses how each purchase ends: paid, paid late, reported twice, or failed in any way in which a
// real one can fail.
//
// Like a real store it remembers what it has sold, even if the game is killed during a purchase.
class PracticeStore : public Store {
public:
    Task<Result<std::vector<StoreProduct>>> Initialize(std::vector<std::string> productIds) override;
    void TellUnconfirmed() override;
    void Buy(std::string productId) override { Launch(Sell(std::move(productId))); }
    void Confirm(const StorePurchase& purchase) override;

private:
    Task<> Sell(std::string productId);
    Task<> Finish(std::string productId, PracticeOutcome outcome);
    StorePurchase Note(const std::string& productId);

    std::vector<StorePurchase> Unconfirmed() const;
    void SetUnconfirmed(const std::vector<StorePurchase>& purchases);

    DateProvider& _dateProvider = inject;
    GlobalPrefs& _globalPrefs = inject;
    IAPSerializer& _serializer = inject;
    PopupManager& _popupManager = inject;

    std::vector<StoreProduct> _products;
};

} // namespace game
