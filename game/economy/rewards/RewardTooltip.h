#pragma once

#include "economy/Reward.h"
#include "engine/container/Hooks.h"
#include "engine/ui/RectTransform.h"

namespace game {

class RewardTooltipManager;
class RewardVisualLoader;

enum class RewardTooltipDirection { Up, Down };

// A speech bubble with the rewards of what it points to, the most valuable first. It closes at the next touch
// or after three seconds. Open it with RewardTooltipManager::ShowTooltip().
class RewardTooltip : public RectComponent, public Tickable {
public:
    void Show(std::vector<Reward> rewards, RewardTooltipDirection direction);
    void Tick() override;

    // Returns the visuals to the RewardVisualLoader.
    void Clear();

private:
    void Place(float width, float height, RewardTooltipDirection direction);

    RewardTooltipManager& _manager = inject;
    RewardVisualLoader& _visualLoader = inject;

    RectTransform& _bubble = field("bubble");
    RectTransform& _tip = field("tip");
    RectTransform& _row = field("row");

    int _shownFrame = 0;
};

} // namespace game
