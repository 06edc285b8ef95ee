#include "liveops/popups/StepEventPopups.h"

#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/ParticleGraphic.h"
#include "liveops/steps/StepLiveopsController.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/SteppedProgressBar.h"

#include <algorithm>

namespace game {

REGISTER_COMPONENT(StepEventProgressPopup, Popup);
REGISTER_COMPONENT(StepEventCompletedPopup, Popup);

Task<> StepEventProgressPopup::OnPreShow()
{
    const auto& liveops = dynamic_cast<const StepLiveopsController&>(Liveops());
    const std::vector<LiveopsStep>& all = liveops.Steps();
    if (all.empty())
        return LiveopsPopup::OnPreShow();
    const int claimed = liveops.Progress().LastClaimedStep + 1, collected = liveops.Progress().Collected;
    // A long event has more steps than fit side by side.
    const std::size_t next = std::min(static_cast<std::size_t>(claimed), all.size() - 1);
    std::vector<ProgressStep> steps;
    for (std::size_t i = next; i < all.size() && steps.size() < _bar.MarkerCount(); ++i)
        steps.push_back(
            {.Value = all[i].Count, .IsClaimed = static_cast<int>(i) < claimed, .Rewards = all[i].Rewards});
    _bar.Show(std::move(steps), collected);
    _count.SetText(_localization.Format(liveops.Id() + "_count", collected, all[next].Count));
    Liveops().RecordReplaced.Add(this, &StepEventProgressPopup::OnRecordReplaced);
    return LiveopsPopup::OnPreShow();
}

Task<> StepEventCompletedPopup::OnPreShow()
{
    const auto& liveops = dynamic_cast<const StepLiveopsController&>(Liveops());
    _count.SetText(liveops.ProgressText());
    for (Object* const part : _won)
        part->SetActive(liveops.IsWon());
    for (Object* const part : _lost)
        part->SetActive(!liveops.IsWon());
    return LiveopsPopup::OnPreShow();
}

void StepEventCompletedPopup::OnShown()
{
    _audioManager.PlayOnce(Liveops().IsWon() ? "sfx_item_progress_bar_completion" : "sfx_button_deselect");
    if (Liveops().IsWon())
        _cheer.Play();
}

void StepEventCompletedPopup::OnDismissed()
{
    Liveops().OnCompletedPopupDismissed();
}

} // namespace game
