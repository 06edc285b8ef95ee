#pragma once

#include "board/data/GridIndex.h"
#include "board/transactions/Transaction.h"
#include "boosters/BoosterSignals.h"
#include "engine/container/Inject.h"

#include <vector>

namespace game {

class ItemPool;
class Level;
class LevelData;
class LevelInputSystem;
class LevelPlacementData;
class LevelStatusData;
class SpawnGridFinderForSpecialItem;

// Puts special items on the board, one after the other, each in the place of a coloured piece. Start it only
// when the board rests.
class GiveSpecialItemsTransaction : public Transaction {
public:
    // `items` are item ids. `trigger` says why the player gets them, which decides how they appear.
    GiveSpecialItemsTransaction& SetData(const std::vector<int>& items, BoosterTrigger trigger);

    Task<> Start() override;

private:
    Task<> Give(int itemId, Seconds delay);
    // Takes the best cell out of _cells whose piece can still be replaced. Null if there is none.
    GridIndex TakeCell();
    // Lets the item fall from above the screen.
    Task<> FallTo(GridIndex cell, int itemId);

    ItemPool& _itemPool = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelInputSystem& _levelInputSystem = inject;
    LevelPlacementData& _levelPlacementData = inject;
    LevelStatusData& _levelStatus = inject;
    SignalBus& _bus = inject;
    SpawnGridFinderForSpecialItem& _gridFinder = inject;

    std::vector<int> _items;
    BoosterTrigger _trigger = BoosterTrigger::PreLevel;
    // The best last.
    std::vector<GridIndex> _cells;
};

} // namespace game
