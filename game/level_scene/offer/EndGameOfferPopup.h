#pragma once

#include "level_scene/offer/EndGameOffer.h"
#include "level_scene/offer/ProgressAtStake.h"
#include "level_scene/offer/ProgressLossView.h"
#include "ui/popups/PopupWithDynamicHud.h"

#include <functional>

namespace game {

class EndGameOfferContainer;
class PlayerInventoryModel;
class PointingHand;
class SpeechBubble;

struct EndGameOfferPopupData {
    EndGameOffer Offer;
    // Only for "end_game_progress_lost". Called again when a live event ends, which may change the answer.
    std::function<ProgressLoss()> FindLoss = [] { return ProgressLoss(); };
    CookEntrance Cook = CookEntrance::Enters;
    // The offer costs nothing, and the player can't decline it.
    bool IsFree = false;
    // Number of this purchase within the try, from 1. For reports.
    int Number = 1;
    // False where he lacks the coins.
    std::function<bool()> TryToBuy;
};

// The last chance to go on. There are two views of it: "end_game_offer" comes first, and
// "end_game_progress_lost" tells what else the player loses.
class EndGameOfferPopup : public PopupWith<EndGameOfferPopupData, PopupWithDynamicHud> {
public:
    PopupProperties Properties() const override
    {
        return {.BlockerAlpha = 0, .Layer = AttentionLayers::Game};
    }
    // What is lost takes the place of the offer before it, so the card stays.
    PopupAnimation InAnimation() const override
    {
        return _loss != nullptr ? &PopupAnimations::None : &PopupAnimations::ScaleIn;
    }
    // Prevents giving up by accident.
    Task<> RequestDismissOnBlockerTouch() override { return {}; }

private:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnShown() override;
    DynamicHudData SetupDynamicHudData() override;

    void OnBuyClicked();
    // Buys the offer and closes the popup. False if the player lacks the coins.
    bool TryToBuy();
    void OnExitClicked() { Launch(Leave()); }
    Task<> Leave();
    void OnLiveopsDeactivated();
    // Shows the price, struck out if the offer costs nothing.
    void ShowPrice();
    void PointAtButton();

    Container& _container = inject;
    Localization& _localization = inject;
    PlayerInventoryModel& _inventory = inject;

    EndGameOfferContainer& _offer = field("offer");
    ProgressLossView* _loss = field("loss");
    Button& _buyButton = field("buyButton");
    Label& _buyText = field("buyText");
    Button& _exitButton = field("exitButton");
    // Only seen where the offer costs nothing.
    Object* _freeTag = field("freeTag");
    RectTransform* _priceStick = field("priceStick");
    SpeechBubble* _lesson = field("lesson");

    // Null until the first offer that costs nothing.
    PointingHand* _hand = nullptr;
};

} // namespace game
