#pragma once

#include "economy/rewards/RewardDistributeSystem.h"
#include "economy/shop/ShopProductData.h"
#include "economy/shop/ShopRequestData.h"
#include "engine/tasks/Completion.h"
#include "ui/popups/Popup.h"

namespace game {

class AttentionManager;

struct PurchaseSuccessfulPopupData {
    // Granted unclaimed.
    ShopProductData PurchasedProducts;
    // How the player got to the shop.
    ShopOpenTrigger Trigger = ShopOpenTrigger::None;
    // Called when the player has taken the purchase and the popup has closed.
    std::function<void()> OnPurchaseClaimed;
};

// Shows what the player has bought, and hands it over when he touches the screen.
class PurchaseSuccessfulPopup : public PopupWith<PurchaseSuccessfulPopupData> {
public:
    // Its own background is the shade, so that it can fade first.
    PopupProperties Properties() const override { return {.BlockerAlpha = 0}; }
    // Counts as the touch for which the popup waits.
    Task<> RequestDismissOnBlockerTouch() override;

private:
    Task<> OnPreShow() override;
    void OnShown() override { Launch(HandOver()); }
    Task<> OnPreDismissed() override;

    Task<> HandOver();

    AttentionManager& _attentionManager = inject;
    RewardDistributeSystem& _rewardDistributeSystem = inject;

    CanvasGroup& _background = field("background");
    Label& _tapToClaim = field("tapToClaim");
    // The middle of the rewards.
    Transform& _rewardParent = field("rewardParent");

    std::vector<RewardVisualDistributeData> _rewards;
    Completion _touched;
};

} // namespace game
