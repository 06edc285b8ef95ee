#pragma once

#include "board/data/GridIndex.h"
#include "engine/Inject.h"

#include <vector>

namespace game {

class IBoardHiderItem;
class ItemSpawnerSystem;
class Level;
class LevelData;

// Whatever lies under an item that hides the board can't be seen and stays where it is, until that item is
// popped.
class ItemHiderManager {
public:
    // When the board is filled.
    void Initialize();

    // The cell, with the layer, in which one has just popped.
    void HiderItemPopped(const GridIndex& cell);

    // Null where the cell isn't hidden. The layer doesn't matter.
    IBoardHiderItem* FindHider(const GridIndex& cell) const;

private:
    void Hide(const GridIndex& hider);

    ItemSpawnerSystem& _itemSpawnerSystem = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    SignalBus& _bus = inject;

    // Those that would fall otherwise.
    std::vector<GridIndex> _heldItems;
};

} // namespace game
