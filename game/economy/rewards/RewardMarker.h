#pragma once

#include "economy/rewards/RewardTooltip.h"

namespace game {

class RewardTooltipManager;
class RewardVisualIcons;
class RewardVisualLoader;

// Rewards that wait for the player, on a bar or a tile: a single one as it is, several under a cloche, which
// tells at a touch what they are.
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
    // A single reward lies here.
    RectTransform& _single = field("single");
    float _scale = field("scale", 1.1f);
    RewardTooltipDirection _direction = field("direction", RewardTooltipDirection::Up);
    Vec2 _tooltipOffset = field("tooltipOffset", Vec2(0));

    std::vector<Reward> _rewards;
};

} // namespace game
