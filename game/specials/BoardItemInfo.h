#pragma once

#include "board/data/GridIndex.h"
#include "board/items/ItemColor.h"
#include "engine/container/Inject.h"

#include <functional>
#include <vector>

namespace game {

class LevelData;
class LevelPlacementData;

// Tells what is on the board now, for actions that choose their targets by it.
class BoardItemInfo {
public:
    // The most frequent colour of the match items that a special item can hit; of two equal ones, that of the
    // leftmost item, then of the highest. None where no colour is left.
    ItemColor GetMostFrequentColor(const std::function<bool(ItemColor)>& isExcluded = {}) const;
    // The share of the playable cells that hold an item at rest, from 0 to 1.
    float GetIdleItemRatio() const;

    // Column by column, without items under a match blocker.
    std::vector<GridIndex> FindMatchItems() const;
    // All of the strongest kind that there is: discoball, TNT, rocket, helibomb.
    std::vector<GridIndex> FindStrongestSpecialItems() const;

private:
    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
};

} // namespace game
