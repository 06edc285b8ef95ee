#pragma once

#include "board/data/GridIndex.h"
#include "board/items/ItemColor.h"
#include "engine/Inject.h"

#include <functional>
#include <vector>

namespace game {

class LevelData;
class LevelPlacementData;

// What stands on the board in this moment, for those who choose by it.
class BoardItemInfo {
public:
    // Of the match items that a special item could pop now. Among equal ones it is that of the leftmost item,
    // then of the highest. None where there is no colour that isn't excluded.
    ItemColor GetMostFrequentColor(const std::function<bool(ItemColor)>& isExcluded = {}) const;
    // Which part of the playable cells holds an item at rest.
    float GetIdleItemRatio() const;

    // Without those under a match blocker, column by column.
    std::vector<GridIndex> FindMatchItems() const;
    // All of the strongest kind that there is: discoball, TNT, rocket, helibomb.
    std::vector<GridIndex> FindStrongestSpecialItems() const;

private:
    template <class Visit> void ForEachCell(Visit visit) const;

    LevelData& _levelData = inject;
    LevelPlacementData& _levelPlacementData = inject;
};

} // namespace game
