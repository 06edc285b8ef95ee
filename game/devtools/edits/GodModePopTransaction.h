#pragma once

#include "board/data/GridIndex.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class Level;
class LevelData;
class MeritocracyData;

// Hits the topmost thing in a cell that can break at all.
class GodModePopTransaction : public Transaction {
public:
    GodModePopTransaction& SetData(const GridIndex& cell);

    Task<> Start() override;

private:
    Level& _level = inject;
    LevelData& _levelData = inject;
    MeritocracyData& _meritocracyData = inject;

    GridIndex _cell;
};

} // namespace game
