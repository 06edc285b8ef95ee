/*
 * Scans the board afresh on each call and keeps nothing between calls, so a result holds just
 * until the board changes. The colour count looks at what a special item would hit from a cell,
 * while the two searches look at the cell itself and drop what a match blocker covers.
 */
#include "specials/BoardItemInfo.h"

#include "board/data/ItemId.h"
#include "board/data/LevelData.h"
#include "board/data/LevelPlacementData.h"

#include <algorithm>

namespace game {

ItemColor BoardItemInfo::GetMostFrequentColor(const std::function<bool(ItemColor)>& isExcluded) const
{
    struct Count {
        ItemColor Color;
        int Items = 0;
    };
    // In the order in which the colours are met.
    std::vector<Count> counts;
    for (const GridIndex& cell : _levelData.Cells()) {
        // The item that a hit reaches needn't be the one in the cell itself: a box above a red
        // item takes the hit, so that red isn't counted.
        const ItemData& itemData =
            _levelData[_levelData.GetFirstAvailableGridIndexToPop(cell, &ItemData::IsBreakableBySpecialItem)];
        if (!ItemId::IsMatchItem(itemData.Id) || (isExcluded && isExcluded(itemData.Color)))
            continue;
        // insert returns an iterator that stays valid when the vector grows, so the increment
        // below works for a new colour and for a known one.
        auto count = std::ranges::find(counts, itemData.Color, &Count::Color);
        if (count == counts.end())
            count = counts.insert(count, {itemData.Color});
        ++count->Items;
    }
    // Of equal counts, max_element returns the first, so the colour met first wins a tie. It
    // returns the end only when nothing was counted.
    const auto most = std::ranges::max_element(counts, {}, &Count::Items);
    return most != counts.end() ? most->Color : ItemColor::None;
}

float BoardItemInfo::GetIdleItemRatio() const
{
    int playable = 0, idle = 0;
    for (const GridIndex& cell : _levelData.Cells()) {
        if (!_levelPlacementData.IsPlayable(cell))
            continue;
        ++playable;
        idle += _levelData[cell].IsItem() && _levelData[cell].State == ItemState::Idle;
    }
    // Without the casts the division would drop the fraction: 4 of 5 would give 0, not 0.8.
    return static_cast<float>(idle) / static_cast<float>(playable);
}

std::vector<GridIndex> BoardItemInfo::FindMatchItems() const
{
    std::vector<GridIndex> cells;
    for (const GridIndex& cell : _levelData.Cells())
        if (ItemId::IsMatchItem(_levelData[cell].Id) && !_levelData.HasMatchBlocker(cell))
            cells.push_back(cell);
    return cells;
}

std::vector<GridIndex> BoardItemInfo::FindStrongestSpecialItems() const
{
    int strongest = 0;
    std::vector<GridIndex> cells;
    for (const GridIndex& cell : _levelData.Cells()) {
        const int id = _levelData[cell].Id;
        // Takes the id itself as the strength, so the order of the special items' ids matters
        // here.
        if (!ItemId::IsSpecialItem(id) || id < strongest || _levelData.HasMatchBlocker(cell))
            continue;
        // For a rocket, a TNT and another rocket, the TNT drops the first rocket, and the second
        // is skipped as weaker.
        if (id > strongest)
            cells.clear();
        strongest = id;
        cells.push_back(cell);
    }
    return cells;
}

} // namespace game
