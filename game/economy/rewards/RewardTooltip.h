#pragma once

#include "economy/Reward.h"
#include "engine/container/Hooks.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

namespace game {

class PopupManager;
class RewardTooltipManager;
class RewardVisualLoader;

enum class RewardTooltipDirection { Up, Down };

// A speech bubble with the rewards of what it points to, the most valuable first. It closes at the next touch
// or after three seconds. Open it with RewardTooltipManager::ShowTooltip().
class RewardTooltip : public RectComponent, public Tickable, public IPointerDown, public IPointerUp {
public:
    void Show(std::vector<Reward> rewards, RewardTooltipDirection direction);
    void Tick() override;
    // A touch on the bubble, even a double tap, does nothing to what it belongs to or covers.
    void OnPointerDown(PointerEvent&) override {}
    void OnPointerUp(PointerEvent&) override;

    // Returns the visuals to the RewardVisualLoader.
    void Clear();

private:
    void Place(float width, float height, RewardTooltipDirection direction);

    PopupManager& _popupManager = inject;
    RewardTooltipManager& _manager = inject;
    RewardVisualLoader& _visualLoader = inject;

    RectTransform& _bubble = field("bubble");
    RectTransform& _tip = field("tip");
    RectTransform& _row = field("row");

    int _shownFrame = 0;
};

} // namespace game
