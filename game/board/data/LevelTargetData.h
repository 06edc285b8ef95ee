#pragma once

#include "board/data/Grid.h"
#include "board/items/ItemData.h"

namespace game {

// For each cell, the falling item that is on its way there.
class LevelTargetData {
public:
    // Null where there is none, and outside the board.
    const ItemData& GetItemTargetingAt(const GridIndex& cell) const;
    void SetTarget(const GridIndex& cell, const ItemData& itemData);

private:
    Grid<ItemData> _targets;
};

} // namespace game
