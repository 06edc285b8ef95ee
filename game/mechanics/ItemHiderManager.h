#pragma once

#include "board/data/GridIndex.h"
#include "engine/container/Inject.h"

#include <vector>

namespace game {

class IBoardHiderItem;
class ItemSpawnerSystem;
class Level;
class LevelData;

// Hides the items under an item that hides the board, and keeps them in place until that item is popped.
class ItemHiderManager {
public:
    // Call it when the board is filled.
    void Initialize();

    // Reveals what lies under an item that has popped; `cell` includes the layer of that item.
    void HiderItemPopped(const GridIndex& cell);

    // Null where the cell isn't hidden. The layer doesn't matter.
    IBoardHiderItem* FindHider(const GridIndex& cell) const;

private:
    void Hide(const GridIndex& hider);

    ItemSpawnerSystem& _itemSpawnerSystem = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    SignalBus& _bus = inject;

    // The cells whose items are Static only while they are hidden, so that they don't fall.
    std::vector<GridIndex> _heldItems;
};

} // namespace game
