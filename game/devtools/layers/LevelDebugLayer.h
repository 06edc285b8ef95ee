#pragma once

#include "board/data/GridIndex.h"
#include "devtools/layers/BaseLevelDataDebugLayer.h"
#include "engine/container/Hooks.h"

#include <vector>

namespace game {

class GlobalPrefs;
class ItemDebugView;
class LevelPlacementData;

// Shows notes on the cells of the board, and moves with the board. The BaseLevelDataDebugLayer on the same
// object provides the notes.
class LevelDebugLayer : public RectComponent, public Tickable {
public:
    // Toggles whether a touch on a cell opens its tooltip or goes through to the board. Each layer's choice
    // is stored on the device.
    void ToggleClickable();

    void Tick() override;

private:
    void Awake() override;
    void OnDisable() override;

    void AddView(const GridIndex& cell);
    void FollowBoard();
    void SetClickable(bool isClickable);

    void ToggleTooltip(const GridIndex& cell);
    // The tooltip stays in place, but its text follows the item.
    void UpdateTooltip();
    void HideTooltip();

    BoardLines& _lines = inject;
    GlobalPrefs& _globalPrefs = inject;
    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;

    const Template& _cellTemplate = field("cell");
    // Scaled so that 100 units are a cell.
    RectTransform& _board = field("board");
    RectTransform& _tooltip = field("tooltip");
    Label& _tooltipText = field("tooltipText");
    Toggle& _clicks = field("clicks");
    Label& _clicksText = field("clicksText");

    struct View {
        GridIndex Cell;
        ItemDebugView* View;
    };
    std::vector<View> _views;
    BaseLevelDataDebugLayer* _data = nullptr;
    // Null while the tooltip is closed.
    GridIndex _explainedCell = GridIndex::Null;
    int _explainedItem = ItemData::NullIndex;
};

} // namespace game
