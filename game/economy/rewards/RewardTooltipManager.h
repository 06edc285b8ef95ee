#pragma once

#include "economy/rewards/RewardTooltip.h"
#include "engine/container/Inject.h"
#include "engine/scene/Handle.h"

namespace game {

class AudioManager;

// Shows which rewards lie under a cloche or behind anything else that the player touches. At most one tooltip
// is open.
class RewardTooltipManager {
public:
    // Opens a tooltip that points at `parent`, moved by `offset`. If `parent` has one already, closes that
    // and returns false.
    bool ShowTooltip(const std::vector<Reward>& rewards, RectTransform& parent,
                     RewardTooltipDirection direction = RewardTooltipDirection::Up, Vec2 offset = Vec2(0));
    // Does nothing where none is open.
    void HideTooltip();

private:
    AudioManager& _audioManager = inject;
    BundleStore& _bundles = inject;
    Container& _container = inject;

    Handle<RewardTooltip> _open;
};

} // namespace game
