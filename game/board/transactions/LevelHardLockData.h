#pragma once

#include "board/transactions/CellLocks.h"

namespace game {

// Cells that are reserved: for items that are swapped there, on their way there or merged there. Nothing else
// moves into them, and the player can't swipe there.
class LevelHardLockData : public CellLocks {
public:
    // The holder that a merge uses, since no single item needs its cells.
    static constexpr int MergeLockIndex = -2;
};

} // namespace game
