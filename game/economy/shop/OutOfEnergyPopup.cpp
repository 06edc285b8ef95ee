/*
 * Sells a fixed amount of energy for coins, both to players who lack it and to those who just want
 * more. With enough coins, a touch exchanges them at once. Otherwise the shop opens, and its
 * PostPurchaseAction leads back to OnPostPurchase(), which closes the popup or completes the
 * exchange.
 */
#include "economy/shop/OutOfEnergyPopup.h"

#include "economy/InventorySignals.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/RewardManager.h"
#include "economy/shop/ShopRequestData.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"
#include "ui/popups/PopupManager.h"

#include <utility>

namespace game {

REGISTER_COMPONENT(OutOfEnergyPopup, Popup);

namespace {

constexpr int EnergyAmountToGain = 200;
constexpr int CoinAmountToBuy = 1900;
// The place of the panel above the middle of the screen.
constexpr float HeightWithCook = -127.775f, HeightWithoutCook = 95;

} // namespace

Task<> OutOfEnergyPopup::OnPopulated()
{
    _buyButton.Clicked.Add(this, &OutOfEnergyPopup::OnBuyClicked);
    _exitButton.Clicked.Add(this, &OutOfEnergyPopup::OnExitClicked);
    _energyAmount.SetText(fmt::format("+{}", EnergyAmountToGain));
    return {};
}

DynamicHudData OutOfEnergyPopup::SetupDynamicHudData()
{
    DynamicHudData data = PopupWithDynamicHud::SetupDynamicHudData();
    // The energy counter would open this popup once more.
    data.EnergyWidgetInteractable = false;
    return data;
}

Task<> OutOfEnergyPopup::OnPreShow()
{
    // Placed here and not in ShowReason(), so the panel doesn't jump when the energy changes while
    // the popup is open.
    _panel.SetAnchoredPosition({0, IsNeeded() ? HeightWithCook : HeightWithoutCook});
    ShowReason();
    // A player who lets the offer stand and comes back later may have enough by then.
    _bus.Subscribe<EnergyChangedSignal>(this, &OutOfEnergyPopup::ShowReason);
    _buyText.SetText(fmt::format("{}  <sprite=1> <color=#FBCF3A>{}", _localization.Find("out_of_energy_buy"),
                                 CoinAmountToBuy));
    return {};
}

void OutOfEnergyPopup::ShowReason()
{
    // Having exactly the required energy is enough: if 5 are needed, 4 are lacking and 5 are not.
    const bool isLacking = _inventory.Energy.EnergyCount() < _data.RequiredEnergy;
    _chef.SetActive(isLacking);
    _title.SetText(_localization.Find(isLacking ? "out_of_energy_title" : "more_energy_title"));
    _description.SetText(
        _localization.Find(isLacking ? "not_enough_energy_description" : "more_energy_description"));
}

void OutOfEnergyPopup::OnBuyClicked()
{
    if (_inventory.Coin.HaveEnough(CoinAmountToBuy)) {
        Launch(ExchangeEnergy());
        return;
    }
    // This popup isn't dismissed, so that OnPostPurchase() can go on with it after the purchase.
    _popupManager.Show("shop", ShopRequestData{.CoinNeeded = _inventory.Coin.GetNeededAmount(CoinAmountToBuy),
                                               .Trigger = IsNeeded() ? ShopOpenTrigger::OutOfEnergy
                                                                     : ShopOpenTrigger::MoreEnergy,
                                               .PostPurchaseAction = [this] { OnPostPurchase(); }});
}

// Bundles bring energy, too.
void OutOfEnergyPopup::OnPostPurchase()
{
    // The popup may have been closed before the purchase was finished; no coins are spent then.
    if (!IsOpen())
        return;
    // Energy is looked at first, so a bundle that brings enough of it leaves the coins untouched.
    // If neither energy nor coins suffice, the popup stays open for another try.
    if (IsNeeded() && _inventory.Energy.EnergyCount() >= _data.RequiredEnergy)
        Launch(Dismiss());
    else if (_inventory.Coin.HaveEnough(CoinAmountToBuy))
        Launch(ExchangeEnergy());
}

Task<> OutOfEnergyPopup::ExchangeEnergy()
{
    _inventory.Coin.Decrement(CoinAmountToBuy);
    // Each report says how much energy the player has, this one how much he had before.
    _bus.Fire(AnalyticsCoinSpendSignal{.ItemName = fmt::format("Energy_{}", EnergyAmountToGain),
                                       .Amount = CoinAmountToBuy});
    _rewardManager.GiveReward({RewardTypes::Energy, EnergyAmountToGain}, {}, Grant::Claimed);
    co_await Dismiss();
    // Fired after the popup has been dismissed, so that it doesn't cover the animation.
    _bus.Fire(AnimateEnergyGainSignal{});
}

void OutOfEnergyPopup::OnDismissed()
{
    // Emptied before the call, so the callback runs once even if it leads back here.
    if (const auto onClosed = std::exchange(_data.OnClosed, {}))
        onClosed();
}

} // namespace game
