/*
 * Notes in the player's preferences that something was bought, and passes the content to the
 * ledger under its transaction id.
 */
#include "economy/shop/IAPProductProvider.h"

#include "app/persistence/Prefs.h"
#include "economy/shop/PurchaseLedger.h"
#include "economy/shop/ShopProductData.h"

#include <algorithm>

namespace game {

namespace {

constexpr std::string_view HasPurchasedKey = "purchased_any";
constexpr std::string_view LargestPackKey = "last_purchased_coin";

} // namespace

void IAPProductProvider::Provide(const ShopProductData& product, const std::string& transactionId)
{
    _userPrefs.SetInt(HasPurchasedKey, 1);
    // Only a larger pack replaces the amount: 500 coins after 2000 leave 2000, and so does a
    // bundle without coins.
    _userPrefs.SetInt(LargestPackKey, std::max(LastPurchasedCoinAmount(), product.Coin));
    _purchaseLedger.Give(transactionId, product.ToRewardList());
}

bool IAPProductProvider::HasPurchasedAnyItem() const
{
    return _userPrefs.GetInt(HasPurchasedKey) == 1;
}

int IAPProductProvider::LastPurchasedCoinAmount() const
{
    return _userPrefs.GetInt(LargestPackKey);
}

} // namespace game
