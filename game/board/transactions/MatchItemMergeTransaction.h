#pragma once

#include "board/transactions/Transaction.h"
#include "engine/container/Inject.h"
#include "mechanics/MatchInfo.h"

#include <vector>

namespace game {

class ItemPool;
class ItemSpawnerSystem;
class LastPlayedLevelData;
class Level;
class LevelData;
class LevelHardLockData;
class LevelPhantomWallData;
class LevelPlacementData;
class SpreadingItemController;
class TemporaryItem;

// Draws the items of a match together into the special item that they make.
class MatchItemMergeTransaction : public Transaction {
public:
    MatchItemMergeTransaction& SetData(const MatchInfo& match, MatchCause cause);

    Task<> Start() override;
    PopShow ShowOfPoppedItems() const override { return PopShow::None; }

private:
    // Moves copies of the items towards the cell of the new special item, while the items themselves are
    // popped. The copies last as long as the result.
    std::vector<TemporaryItem> DrawTogether();
    void PopItems();
    void FreeCells();

    ItemPool& _itemPool = inject;
    ItemSpawnerSystem& _itemSpawnerSystem = inject;
    LastPlayedLevelData& _lastPlayedLevelData = inject;
    Level& _level = inject;
    LevelData& _levelData = inject;
    LevelHardLockData& _levelHardLockData = inject;
    LevelPhantomWallData& _levelPhantomWallData = inject;
    LevelPlacementData& _levelPlacementData = inject;
    SpreadingItemController& _spreadingItemController = inject;

    MatchInfo _match;
    MatchCause _cause = MatchCause::Swipe;
};

} // namespace game
