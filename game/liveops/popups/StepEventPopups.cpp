/*
 * Fills the two popups of step events from the controller's progress before they show, then hands
 * over to LiveopsPopup::OnPreShow. The bar and the count are a snapshot, so the progress popup
 * closes when the record is replaced.
 */
#include "liveops/popups/StepEventPopups.h"

#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "liveops/steps/StepLiveopsController.h"
#include "ui/widgets/SteppedProgressBar.h"

namespace game {

REGISTER_COMPONENT(StepEventProgressPopup, Popup);
REGISTER_COMPONENT(StepEventCompletedPopup, Popup);

Task<> StepEventProgressPopup::OnPreShow()
{
    const auto& liveops = dynamic_cast<const StepLiveopsController&>(Liveops());
    const StepProgress progress = liveops.Progress();
    std::vector<ProgressStep> steps;
    // While a step is being added, steps.size() is still its index. With LastClaimedStep 1, steps
    // 0 and 1 count as claimed; with -1 none does.
    for (const LiveopsStep& step : liveops.Steps())
        steps.push_back({.Value = step.Count,
                         .IsClaimed = static_cast<int>(steps.size()) <= progress.LastClaimedStep,
                         .Rewards = step.Rewards});
    _bar.Show(std::move(steps), progress.Collected);
    _count.SetText(liveops.ProgressText());
    Liveops().RecordReplaced.Add(this, &StepEventProgressPopup::OnRecordReplaced);
    return LiveopsPopup::OnPreShow();
}

Task<> StepEventCompletedPopup::OnPreShow()
{
    // Casting to a reference throws std::bad_cast if the event's controller has no steps.
    const auto& liveops = dynamic_cast<const StepLiveopsController&>(Liveops());
    _count.SetText(liveops.ProgressText());
    for (Object* const part : _won)
        part->SetActive(liveops.IsWon());
    for (Object* const part : _lost)
        part->SetActive(!liveops.IsWon());
    return LiveopsPopup::OnPreShow();
}

void StepEventCompletedPopup::OnDismissed()
{
    Liveops().OnCompletedPopupDismissed();
}

} // namespace game
