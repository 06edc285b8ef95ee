/*
 * Lets the player step through the possible ends of a purchase and reports one of them when the
 * popup closes. Choose() keeps the outcome on display as a number, while _outcome holds what will
 * be reported. Paying copies the first into the second, and OnDismissed() hands it to the
 * callback.
 */
#include "economy/shop/PracticeStorePopup.h"

#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"

#include <utility>

namespace game {

REGISTER_COMPONENT(PracticeStorePopup, Popup);

namespace {

constexpr int PaymentCount = static_cast<int>(PracticePayment::PaidTwice) + 1;
// Counts rely on PaidTwice and Unknown being the last values of their enums. A value added behind
// them couldn't be chosen.
constexpr int OutcomeCount = PaymentCount + static_cast<int>(PurchaseFailureReason::Unknown) + 1;

PracticeOutcome ToOutcome(int number)
{
    // Numbers 0 to 2 are payments. Number 3 becomes failure 0, number 4 failure 1, and so on.
    if (number < PaymentCount)
        return static_cast<PracticePayment>(number);
    return static_cast<PurchaseFailureReason>(number - PaymentCount);
}

} // namespace

Task<> PracticeStorePopup::OnPopulated()
{
    _exitButton.Clicked.Add(this, &PracticeStorePopup::OnExitClicked);
    _payButton.Clicked.Add(this, &PracticeStorePopup::OnPayClicked);
    _outcomeButton.Clicked.Add(this, &PracticeStorePopup::OnOutcomeClicked);
    return {};
}

Task<> PracticeStorePopup::OnPreShow()
{
    // Stays in force unless the player pays, so closing the popup in another way counts as
    // cancelling.
    _outcome = PurchaseFailureReason::UserCancelled;
    _product.SetText(_data.Product);
    _payText.SetText(_localization.Format("practice_store_pay", _data.Price));
    Choose(0);
    return {};
}

void PracticeStorePopup::OnOutcomeClicked()
{
    Choose((_chosen + 1) % OutcomeCount);
}

void PracticeStorePopup::Choose(int outcome)
{
    _chosen = outcome;
    const std::string_view name = std::visit([](auto end) { return NameOf(end); }, ToOutcome(outcome));
    _outcomeText.SetText(_localization.Format("practice_store_outcome", name));
}

void PracticeStorePopup::OnPayClicked()
{
    _outcome = ToOutcome(_chosen);
    Launch(Dismiss());
}

void PracticeStorePopup::OnDismissed()
{
    // Taking the callback out of the data keeps it from being called a second time for the same
    // purchase.
    if (const auto onDecided = std::exchange(_data.OnDecided, {}))
        onDecided(_outcome);
}

} // namespace game
