#include "economy/shop/IAPProductProvider.h"

#include "app/persistence/DatabaseManager.h"
#include "app/persistence/Prefs.h"
#include "economy/RewardManager.h"
#include "economy/shop/ShopProductData.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace game {

namespace {

constexpr std::string_view HasPurchasedKey = "purchased_any";
constexpr std::string_view LargestPackKey = "last_purchased_coin";
constexpr std::string_view ProvidedKey = "provided_purchases";
// More than a store ever has unconfirmed.
constexpr std::size_t MostRemembered = 50;

std::vector<std::string> ReadProvided(const UserPrefs& prefs)
{
    const auto ids = FromJson<std::vector<std::string>>(prefs.GetString(ProvidedKey, "[]"), ProvidedKey);
    return ids ? *ids : std::vector<std::string>();
}

} // namespace

bool IAPProductProvider::HasProvided(const std::string& transactionId) const
{
    const std::vector<std::string> provided = ReadProvided(_userPrefs);
    return std::ranges::find(provided, transactionId) != provided.end();
}

bool IAPProductProvider::Provide(const ShopProductData& product, const std::string& transactionId)
{
    for (const Reward& reward : product.ToRewardList())
        _rewardManager.GiveReward(reward, {}, Grant::Unclaimed);

    std::vector<std::string> provided = ReadProvided(_userPrefs);
    if (provided.size() >= MostRemembered)
        provided.erase(provided.begin());
    provided.push_back(transactionId);
    _userPrefs.SetString(ProvidedKey, ToJson(provided));
    _userPrefs.SetInt(HasPurchasedKey, 1);
    _userPrefs.SetInt(LargestPackKey, std::max(LastPurchasedCoinAmount(), product.Coin));

    // All of it together, so that it is there or isn't.
    _userPrefs.ForceFlush();
    return _databaseManager.User().Flush();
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
