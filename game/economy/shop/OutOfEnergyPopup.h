#pragma once

#include "economy/shop/OutOfEnergyPopupData.h"
#include "ui/popups/PopupWithDynamicHud.h"

namespace game {

class PlayerInventoryModel;
class RewardManager;

// Sells energy for coins. A player without enough coins is led to the shop first.
class OutOfEnergyPopup : public PopupWith<OutOfEnergyPopupData, PopupWithDynamicHud> {
public:
    PopupProperties Properties() const override { return {.BlockerAlpha = 0.9f}; }

private:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnDismissed() override;
    DynamicHudData SetupDynamicHudData() override;

    // Whether the player lacked the energy for a level. If not, he has only asked for more.
    bool IsNeeded() const { return _data.RequiredEnergy > 0; }

    // Tells him that he lacks energy as long as that is true.
    void ShowReason();
    void OnBuyClicked();
    void OnExitClicked() { Launch(Dismiss()); }
    void OnPostPurchase();
    Task<> ExchangeEnergy();

    Localization& _localization = inject;
    PlayerInventoryModel& _inventory = inject;
    RewardManager& _rewardManager = inject;

    Button& _buyButton = field("buyButton");
    Button& _exitButton = field("exitButton");
    Label& _buyText = field("buyText");
    Label& _title = field("title");
    Label& _description = field("description");
    Label& _energyAmount = field("energyAmount");
    RectTransform& _panel = field("panel");
    // Shown only if the player lacks the energy for a level.
    Object& _chef = field("chef");
};

} // namespace game
