/*
 * Switches between the visual of a single reward and the cloche that stands for several. Show()
 * keeps the rewards, because OnClicked() hands them to the tooltip at a later touch.
 */
#include "economy/rewards/RewardMarker.h"

#include "economy/rewards/RewardTooltipManager.h"
#include "economy/rewards/RewardVisualIcons.h"
#include "economy/rewards/RewardVisualLoader.h"
#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace game {

REGISTER_COMPONENT(RewardMarker);

void RewardMarker::Awake()
{
    _cloche.Clicked.Add(this, &RewardMarker::OnClicked);
}

void RewardMarker::Show(std::vector<Reward> rewards)
{
    _rewards = std::move(rewards);
    // Takes back the previous visual, unless DespawnActiveRewardVisuals() has already done so.
    while (_single.ChildCount() > 0)
        _single.Child(0).object().Get<RewardVisual>().Despawn();
    // An empty list passes neither this test nor the one for the cloche, so the marker then shows
    // nothing.
    if (_rewards.size() == 1)
        _visualLoader.GetRewardVisualBase().UpdateVisual(_rewards[0], _scale, &_single,
                                                         RewardVisual::Appearance::AtOnce);
    // Hidden for a single reward, which leaves no cloche to touch and thus no tooltip.
    _cloche.object().SetActive(_rewards.size() > 1);
    _clocheIcon.SetSprite(_icons.GetClocheIcon(_rewards.size()));
}

void RewardMarker::OnClicked()
{
    _tooltipManager.ShowTooltip(_rewards, Rectangle(), _direction, _tooltipOffset);
}

} // namespace game
