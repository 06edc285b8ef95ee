/*
 * Fills the offer popup from its data and turns touches into a purchase or a departure.
 * OnPreShow() sets the price, the offer and, in the view that has one, the loss; OnShown() adds
 * the hand and the lesson where the offer is free. The buying itself is left to the TryToBuy
 * callback in the data: once it returns true the popup closes, otherwise the shop opens and gets
 * the same attempt as its follow-up.
 */
#include "level_scene/offer/EndGameOfferPopup.h"

#include "economy/PlayerInventoryModel.h"
#include "economy/shop/ShopRequestData.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/Button.h"
#include "level_scene/offer/EndGameOfferContainer.h"
#include "liveops/LiveopsSignals.h"
#include "ui/popups/PopupManager.h"
#include "ui/text/StrikeOut.h"
#include "ui/widgets/PointingHand.h"
#include "ui/widgets/SpeechBubble.h"

namespace game {

REGISTER_COMPONENT(EndGameOfferPopup, Popup);

Task<> EndGameOfferPopup::OnPopulated()
{
    _buyButton.Clicked.Add(this, &EndGameOfferPopup::OnBuyClicked);
    _exitButton.Clicked.Add(this, &EndGameOfferPopup::OnExitClicked);
    return {};
}

Task<> EndGameOfferPopup::OnPreShow()
{
    ShowPrice();
    _exitButton.object().SetActive(!_data.IsFree);
    // Leave() switches the button off, so each showing has to switch it on again.
    _exitButton.SetInteractable(true);
    // The hand and the lesson wait for OnShown(). A hand made for an earlier free offer would
    // otherwise still be seen.
    if (_hand != nullptr)
        _hand->object().SetActive(false);
    if (_lesson != nullptr)
        _lesson->object().SetActive(false);
    _offer.Show(_data.Offer);
    if (_loss != nullptr) {
        _loss->Show(_data.FindLoss(), _data.Cook);
        _bus.Subscribe<LiveopsDeactivatedSignal>(this, &EndGameOfferPopup::OnLiveopsDeactivated);
    }
    return {};
}

// _loss needs no check here, since OnPreShow() subscribes only where there is one. The loss is
// looked up anew because the event that ended may be the one on show.
void EndGameOfferPopup::OnLiveopsDeactivated()
{
    _loss->Show(_data.FindLoss(), CookEntrance::IsThere);
}

void EndGameOfferPopup::ShowPrice()
{
    const std::string price = GroupDigits(_data.Offer.Price);
    _buyText.SetText(_localization.Format("end_game_offer_popup_play_on", price));
    if (_freeTag == nullptr || _priceStick == nullptr)
        return;
    _freeTag->SetActive(_data.IsFree);
    _priceStick->object().SetActive(_data.IsFree);
    if (_data.IsFree)
        StrikeOut(price, _buyText, *_priceStick);
}

void EndGameOfferPopup::OnShown()
{
    if (!_data.IsFree)
        return;
    PointAtButton();
    if (_lesson != nullptr) {
        _lesson->SetText(_localization.Find("ego_tutorial_text"));
        _lesson->Show();
    }
}

void EndGameOfferPopup::PointAtButton()
{
    // The hand is made once and kept. Later calls only aim it again.
    if (_hand == nullptr) {
        _hand = &_popupManager.MakeTutorialHand(_container);
        _hand->transform().SetParent(&transform());
    }
    _hand->TapAt(_buyButton.transform().Position());
}

DynamicHudData EndGameOfferPopup::SetupDynamicHudData()
{
    DynamicHudData data = PopupWithDynamicHud::SetupDynamicHudData();
    data.CoinWidgetInteractable = data.EnergyWidgetInteractable = data.MoneyWidgetInteractable =
        !_data.IsFree;
    return data;
}

void EndGameOfferPopup::OnBuyClicked()
{
    if (TryToBuy())
        return;
    _popupManager.Show("shop",
                       ShopRequestData{.CoinNeeded = _inventory.Coin.GetNeededAmount(_data.Offer.Price),
                                       .Trigger = ShopOpenTrigger::Ego,
                                       .TriggerDetails = std::to_string(_data.Number),
                                       .PostPurchaseAction = [this] { TryToBuy(); }});
}

bool EndGameOfferPopup::TryToBuy()
{
    // The order matters, since the callback spends the coins. The shop may call this after the
    // popup has closed, and then nothing must be bought any more.
    if (!IsOpen() || !_data.TryToBuy || !_data.TryToBuy())
        return false;
    Launch(Dismiss());
    return true;
}

Task<> EndGameOfferPopup::Leave()
{
    // A second touch would also decline the offer that follows.
    _exitButton.SetInteractable(false);
    // The bubble has to be gone before the popup starts to close, so this waits for its tween.
    if (_loss != nullptr)
        co_await _loss->Hide();
    co_await Dismiss();
}

} // namespace game
