#pragma once

#include "board/data/Grid.h"
#include "engine/container/Inject.h"
#include "mechanics/ItemMatchData.h"

namespace game {

class LevelData;
class LevelPlacementData;
class LevelTargetData;
struct AutoMatchDisableData;

// The board as the match searches see it. Trial swaps change it for a moment and restore it.
class LevelMatchData {
public:
    // Takes over the whole board and forgets how long items have waited.
    void Initialize();
    // Takes over what has changed on the board; items that stayed go on waiting.
    void Sync();

    ItemMatchData& operator[](const GridIndex& cell) { return _cells[cell]; }
    const ItemMatchData& operator[](const GridIndex& cell) const { return _cells[cell]; }

private:
    void Sync(const GridIndex& cell);

    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    LevelTargetData& _levelTargetData = inject;
    AutoMatchDisableData& _autoMatchDisableData = inject;

    Grid<ItemMatchData> _cells;
};

} // namespace game
