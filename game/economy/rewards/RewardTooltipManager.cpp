/*
 * Keeps the one open tooltip in `_open` and replaces it on each call, so that a second touch on
 * the same parent closes it instead of opening it anew.
 */
#include "economy/rewards/RewardTooltipManager.h"

#include "engine/assets/BundleStore.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "ui/audio/AudioManager.h"

namespace game {

bool RewardTooltipManager::ShowTooltip(const std::vector<Reward>& rewards, RectTransform& parent,
                                       RewardTooltipDirection direction, Vec2 offset)
{
    // Has to be read before HideTooltip(), which empties `_open`.
    const bool isItsOwn = _open && _open->transform().Parent() == &parent;
    HideTooltip();
    if (isItsOwn) {
        _audioManager.PlayOnce("sfx_button_deselect");
        return false;
    }
    auto& tooltip = _bundles.Find<Template>("reward_tooltip")->Make<RewardTooltip>(_container, &parent);
    tooltip.Rectangle().SetAnchoredPosition(offset);
    tooltip.Show(rewards, direction);
    _open = tooltip;
    _audioManager.PlayOnce("sfx_button_select");
    return true;
}

void RewardTooltipManager::HideTooltip()
{
    if (!_open)
        return;
    // The visuals are children of the tooltip and would be destroyed with it if they weren't
    // returned first.
    _open->Clear();
    _open->object().Destroy();
    _open = {};
}

} // namespace game
