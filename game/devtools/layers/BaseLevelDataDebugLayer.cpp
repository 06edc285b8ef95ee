/*
 * Gives debug layers two lookups: the cell that now holds an item with a given index, found by
 * searching the whole board, and a readable item name.
 */
#include "devtools/layers/BaseLevelDataDebugLayer.h"

#include "board/data/ItemId.h"

namespace game {

GridIndex BaseLevelDataDebugLayer::FindGridIndexWithItemIndex(int itemIndex) const
{
    for (const GridIndex& cell : _levelData.Cells())
        if (_levelData[cell].Index == itemIndex)
            return cell;
    return GridIndex::Null;
}

std::string BaseLevelDataDebugLayer::GetItemName(int itemId)
{
    // Ids without a name show as their number.
    const std::string_view name = ItemId::GetName(itemId);
    return name.empty() ? std::to_string(itemId) : std::string(name);
}

} // namespace game
