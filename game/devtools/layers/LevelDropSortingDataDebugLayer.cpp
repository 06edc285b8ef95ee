#include "board/items/Item.h"
#include "board/sorting/VisualParent.h"
#include "devtools/layers/BaseLevelDataDebugLayer.h"

#include <fmt/format.h>

namespace game {

// The drawing order of each item: green if it fits the cell, red if not, and blue while the item has been
// raised or lowered to another layer.
class LevelDropSortingDataDebugLayer : public BaseLevelDataDebugLayer {
public:
    Note GetNote(const GridIndex& cell) const override
    {
        const ItemData& itemData = _levelData[cell];
        if (!itemData.IsItem())
            return {std::to_string(itemData.Index)};
        const VisualParent& visual = itemData.item->visualParent();
        Note note{fmt::format("{}\n{}\n{}", itemData.Index, visual.Order(), NameOf(visual.Layer()))};
        if (visual.Layer() != SortingLayer::Ground)
            note.Tint = {0, 0, 1, 0.2f};
        else if (visual.Order() == SortingSystem::GetOrder(cell))
            note.Tint = {0, 1, 0, 0.2f};
        else
            note.Tint = {1, 0, 0, 0.2f};
        return note;
    }
};

REGISTER_COMPONENT(LevelDropSortingDataDebugLayer, BaseLevelDataDebugLayer);

} // namespace game
