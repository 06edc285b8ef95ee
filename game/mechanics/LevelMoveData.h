#pragma once

#include "board/data/Grid.h"
#include "board/transactions/CellLocks.h"
#include "mechanics/ItemMoveData.h"

#include <vector>

namespace game {

// How the items of the board move, by cell and, for those that are still above it, by spawner.
struct LevelMoveData {
    Grid<ItemMoveData> MoveData;
    std::vector<ItemMoveData> SpawnerMoveData;
    // The cells through which falling items are going to come.
    CellLocks PathLocks;
};

} // namespace game
