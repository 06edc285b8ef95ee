#pragma once

#include "economy/rewards/RewardTooltip.h"

namespace game {

class RewardTooltipManager;
class RewardVisualIcons;
class RewardVisualLoader;

// Rewards that the player can still get, on a bar or a tile. A single one is shown as it is, several under a
// cloche; a touch on that shows them in a tooltip.
class RewardMarker : public RectComponent {
public:
    void Show(std::vector<Reward> rewards);

private:
    void Awake() override;
    void OnClicked();

    RewardTooltipManager& _tooltipManager = inject;
    RewardVisualIcons& _icons = inject;
    RewardVisualLoader& _visualLoader = inject;

    Button& _cloche = field("cloche");
    Image& _clocheIcon = field("clocheIcon");
    // Parent of the visual of a single reward.
    RectTransform& _single = field("single");
    float _scale = field("scale", 1.1f);
    RewardTooltipDirection _direction = field("direction", RewardTooltipDirection::Up);
    Vec2 _tooltipOffset = field("tooltipOffset", Vec2(0));

    std::vector<Reward> _rewards;
};

} // namespace game
