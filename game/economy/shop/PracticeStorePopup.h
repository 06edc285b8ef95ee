#pragma once

#include "economy/shop/Store.h"
#include "ui/popups/Popup.h"

#include <optional>

namespace game {

// How a purchase in the PracticeStore ends. Those behind PaidTwice are the reasons for which one fails.
enum class PracticeOutcome {
    Paid,
    PaidLate,
    PaidTwice,
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
    Unknown
};

// Nothing where the player pays.
std::optional<PurchaseFailureReason> ToFailureReason(PracticeOutcome outcome);

struct PracticeStorePopupData {
    std::string Product;
    std::string Price;
    std::function<void(PracticeOutcome)> OnDecided;
};

// Where the player of the PracticeStore pays, cancels, or chooses what goes wrong.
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
    void Choose(PracticeOutcome outcome);

    Localization& _localization = inject;

    Button& _exitButton = field("exitButton");
    Button& _payButton = field("payButton");
    Label& _payText = field("payText");
    Label& _product = field("product");
    // Each touch leads to the next outcome.
    Button& _outcomeButton = field("outcomeButton");
    Label& _outcomeText = field("outcomeText");

    PracticeOutcome _chosen = PracticeOutcome::Paid;
    // What the store is told when the popup has closed.
    PracticeOutcome _outcome = PracticeOutcome::UserCancelled;
};

} // namespace game
