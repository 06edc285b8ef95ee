#pragma once

#include "board/data/GridIndex.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class LevelData;
class LevelHardLockData;
class TransactionManager;

// Swaps two neighbours as a swipe does, but also while the player may not: in lessons, without moves, under
// something that covers them.
class GodModeSwapTransaction : public Transaction {
public:
    GodModeSwapTransaction& SetData(const GridIndex& from, const GridIndex& to);

    Task<> Start() override;

private:
    // False for items that never move, and for cells that are locked or in which something moves already.
    bool CanMove(const GridIndex& cell) const;

    LevelData& _levelData = inject;
    LevelHardLockData& _levelHardLockData = inject;
    TransactionManager& _tm = inject;

    GridIndex _from;
    GridIndex _to;
};

} // namespace game
