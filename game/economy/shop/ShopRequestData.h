#pragma once

#include <functional>
#include <string>

namespace game {

// How the player got to the shop, for reports.
enum class ShopOpenTrigger {
    None,
    Hud,
    DynamicHud,
    PreLevelBoosters,
    Ego,
    OutOfEnergy,
    MoreEnergy,
    InGameBoosters
};

// How the shop is opened, by players who look around and by those who lack coins for something:
//     if (!_inventory.Coin.HaveEnough(price))
//         _popupManager.Show("shop", ShopRequestData{.CoinNeeded = _inventory.Coin.GetNeededAmount(price),
//                                                    .Trigger = ShopOpenTrigger::Ego,
//                                                    .TriggerDetails = "2",
//                                                    .PostPurchaseAction = [this] { BuyMoves(); }});
struct ShopRequestData {
    // How many coins the player lacks. The shop begins with packs that have as many.
    int CoinNeeded = 0;
    ShopOpenTrigger Trigger = ShopOpenTrigger::Hud;
    // Details of the trigger: the booster's name, or the number of the end-game offer.
    std::string TriggerDetails;
    // Called when the player has taken his purchase. He may still have too few coins.
    std::function<void()> PostPurchaseAction;

    // "Hud", or with details "Ego_2".
    std::string DetailedShopOpenTrigger() const;
};

} // namespace game
