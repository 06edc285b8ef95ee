#pragma once

#include "board/data/GridIndex.h"
#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"

namespace game {

class LevelPhantomWallData;

// Keeps a cell blocked for half a second.
class DebugPutPhantomWallTransaction : public Transaction {
public:
    DebugPutPhantomWallTransaction& SetData(const GridIndex& cell);

    Task<> Start() override;

private:
    LevelPhantomWallData& _levelPhantomWallData = inject;

    GridIndex _cell;
};

} // namespace game
