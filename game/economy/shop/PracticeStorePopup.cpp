#include "economy/shop/PracticeStorePopup.h"

#include "engine/text/Label.h"
#include "engine/text/Localization.h"
#include "engine/ui/Button.h"

#include <utility>

namespace game {

REGISTER_COMPONENT(PracticeStorePopup, Popup);

namespace {

constexpr int FirstFailure = static_cast<int>(PracticeOutcome::PurchasingUnavailable);
constexpr int OutcomeCount = static_cast<int>(PracticeOutcome::Unknown) + 1;

static_assert(static_cast<int>(PurchaseFailureReason::Unknown) + FirstFailure ==
              static_cast<int>(PracticeOutcome::Unknown));

} // namespace

std::optional<PurchaseFailureReason> ToFailureReason(PracticeOutcome outcome)
{
    const int reason = static_cast<int>(outcome) - FirstFailure;
    return reason < 0 ? std::nullopt : std::optional(static_cast<PurchaseFailureReason>(reason));
}

Task<> PracticeStorePopup::OnPopulated()
{
    _exitButton.Clicked.Add(this, &PracticeStorePopup::OnExitClicked);
    _payButton.Clicked.Add(this, &PracticeStorePopup::OnPayClicked);
    _outcomeButton.Clicked.Add(this, &PracticeStorePopup::OnOutcomeClicked);
    return {};
}

Task<> PracticeStorePopup::OnPreShow()
{
    _outcome = PracticeOutcome::UserCancelled;
    _product.SetText(_data.Product);
    _payText.SetText(_localization.Format("practice_store_pay", _data.Price));
    Choose(PracticeOutcome::Paid);
    return {};
}

void PracticeStorePopup::OnOutcomeClicked()
{
    Choose(static_cast<PracticeOutcome>((static_cast<int>(_chosen) + 1) % OutcomeCount));
}

void PracticeStorePopup::Choose(PracticeOutcome outcome)
{
    _chosen = outcome;
    _outcomeText.SetText(_localization.Format("practice_store_outcome", NameOf(outcome)));
}

void PracticeStorePopup::OnPayClicked()
{
    _outcome = _chosen;
    Launch(Dismiss());
}

void PracticeStorePopup::OnDismissed()
{
    if (const auto onDecided = std::exchange(_data.OnDecided, {}))
        onDecided(_outcome);
}

} // namespace game
