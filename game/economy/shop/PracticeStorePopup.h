#pragma once

#include "economy/shop/Store.h"
#include "ui/popups/Popup.h"

#include <variant>

namespace game {

enum class PracticePayment { Paid, PaidLate, PaidTwice };
// How a purchase in the PracticeStore ends.
using PracticeOutcome = std::variant<PracticePayment, PurchaseFailureReason>;

struct PracticeStorePopupData {
    std::string Product;
    std::string Price;
    std::function<void(PracticeOutcome)> OnDecided;
};

// Lets the player of the PracticeStore pay, cancel, or choose what goes wrong.
class PracticeStorePopup : public PopupWith<PracticeStorePopupData> {
public:
    PopupProperties Properties() const override { return {.BlockerAlpha = 0.9f}; }
    PopupAnimation InAnimation() const override { return &PopupAnimations::None; }

private:
    Task<> OnPopulated() override;
    Task<> OnPreShow() override;
    void OnDismissed() override;

    void OnOutcomeClicked();
    void OnPayClicked();
    void OnExitClicked() { Launch(Dismiss()); }
    void Choose(int outcome);

    Localization& _localization = inject;

    Button& _exitButton = field("exitButton");
    Button& _payButton = field("payButton");
    Label& _payText = field("payText");
    Label& _product = field("product");
    // Each touch leads to the next outcome.
    Button& _outcomeButton = field("outcomeButton");
    Label& _outcomeText = field("outcomeText");

    // First the payments, then the failures.
    int _chosen = 0;
    // Reported to the store when the popup has closed.
    PracticeOutcome _outcome;
};

} // namespace game
