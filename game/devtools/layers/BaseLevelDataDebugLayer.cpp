#include "devtools/layers/BaseLevelDataDebugLayer.h"

#include "board/data/ItemId.h"

namespace game {

GridIndex BaseLevelDataDebugLayer::FindGridIndexWithItemIndex(int itemIndex) const
{
    for (int x = 0; x < _levelData.Width(); ++x)
        for (int y = 0; y < _levelData.Height(); ++y)
            if (_levelData[{x, y}].Index == itemIndex)
                return {x, y};
    return GridIndex::Null;
}

std::string BaseLevelDataDebugLayer::GetItemName(int itemId)
{
    const std::string_view name = ItemId::GetName(itemId);
    return name.empty() ? std::to_string(itemId) : std::string(name);
}

} // namespace game
