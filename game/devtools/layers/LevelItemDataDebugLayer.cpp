/*
 * Prints what the level data holds for each cell: a short note for all cells at once, and a longer
 * tooltip for a single one. Both read the data anew at each call and keep no state of their own.
 */
#include "board/transactions/PopSource.h"
#include "devtools/layers/BaseLevelDataDebugLayer.h"
#include "specials/SpecialItem.h"

#include <fmt/format.h>

namespace game {

// The items themselves. A new special item that can't be hit yet is red.
class LevelItemDataDebugLayer : public BaseLevelDataDebugLayer {
public:
    Note GetNote(const GridIndex& cell) const override
    {
        const ItemData& itemData = _levelData[cell];
        if (itemData.IsNull())
            return {};
        // Handled before the general note, as a separator is shown by its place alone, without
        // name or state.
        if (itemData.IsSpawnSeparator())
            return {fmt::format("Spawn Separator\n({}, {})", cell.X, cell.Y)};
        Note note{fmt::format("{}\n{}\n({}, {})\n{}", itemData.Index, GetItemName(itemData.Id), cell.X,
                              cell.Y, NameOf(itemData.State))};
        // The cast gives null both for a cell without an item object and for an item that isn't
        // special, so neither is tinted.
        if (const auto* const item = dynamic_cast<const SpecialItem*>(itemData.item);
            item != nullptr && !item->CanBeHit(cell, {}))
            note.Tint = {1, 0, 0, 0.3f};
        return note;
    }

    std::string GetTooltipText(const GridIndex& cell) const override
    {
        const ItemData& itemData = _levelData[cell];
        if (itemData.IsNull())
            return "NULL ITEM";
        // The data can be filled in while there is no item object; the pool id is then -1.
        return fmt::format("GridIndex: {}\nIndex: {}\nPoolId: {}\nState: {}\nPos: ({:.2f}, {:.2f})\n"
                           "GoalId: {}\nColor: {}",
                           itemData.gridIndex.ToString(), itemData.Index,
                           itemData.item != nullptr ? itemData.item->PoolInstanceId() : -1,
                           NameOf(itemData.State), itemData.Pos.x, itemData.Pos.y, itemData.GoalId,
                           NameOf(itemData.Color));
    }
};

REGISTER_COMPONENT(LevelItemDataDebugLayer, BaseLevelDataDebugLayer);

} // namespace game
