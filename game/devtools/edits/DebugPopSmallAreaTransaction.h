#pragma once

#include "board/data/GridIndex.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class Level;
class LevelData;
class LevelPhantomWallData;

// Pops a cell and, a moment later, those around it. Nothing falls in between.
class DebugPopSmallAreaTransaction : public Transaction {
public:
    DebugPopSmallAreaTransaction& SetData(const GridIndex& center);

    Task<> Start() override;

private:
    void Pop(const GridIndex& cell);

    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;

    GridIndex _center;
};

} // namespace game
