#pragma once

#include "board/data/GridIndex.h"
#include "board/transactions/Transaction.h"
#include "boosters/BoosterSignals.h"
#include "engine/Inject.h"

#include <vector>

namespace game {

class ItemPool;
class Level;
class LevelData;
class LevelInputSystem;
class LevelPlacementData;
class LevelStatusData;
class SpawnGridFinderForSpecialItem;

// Puts special items on the board, one after the other, each in the place of a coloured piece. The board
// rests before.
class GiveSpecialItemsTransaction : public Transaction {
public:
    // By item id. Why the player gets them decides how they come.
    GiveSpecialItemsTransaction& SetData(const std::vector<int>& items, BoosterTrigger trigger);

    Task<> Start() override;

private:
    Task<> Give(int itemId, Seconds delay);
    // The best one that can still give way. Null where there is none left.
    GridIndex TakeCell();
    // From above the screen.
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
