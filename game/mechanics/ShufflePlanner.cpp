/*
 * Plans a shuffle in two independent halves: a swipe that the usable cells allow, and three items
 * to take part in it. PlanMove joins them by giving the items the line's cells, with the swiped
 * one standing beside the line. PlaceInRound then spreads the other items over what is left. Only
 * ids are read from the level data; nothing is written to it.
 */
#include "mechanics/ShufflePlanner.h"

#include "app/util/CollectionExtensions.h"
#include "board/data/LevelData.h"

#include <algorithm>
#include <utility>

namespace game {

std::optional<ShufflePlanner::Move> ShufflePlanner::PlanMove(std::span<const GridIndex> cells) const
{
    const std::optional<Swipe> swipe = FindSwipe(cells);
    std::optional<Move> move = swipe ? FindItems(cells) : std::nullopt;
    if (!move)
        return std::nullopt;

    move->To = swipe->Line.GetCells();
    // The line's cell In is left for another item, and From takes its place. For the line (0,0),
    // (1,0), (2,0) with In (1,0) and From (1,1), the three items go to (0,0), (1,1) and (2,0).
    std::ranges::replace(move->To, swipe->In, swipe->From);
    // An item that would stay in its cell swaps its new place with the next one.
    for (std::size_t i = 0; i < 3; ++i)
        if (move->To[i] == move->From[i])
            std::swap(move->To[i], move->To[(i + 1) % 3]);
    // One pass is enough, since the cells in To differ: after a swap neither of the two items has
    // its own cell. The swaps don't harm the move, because the three items are to have the same id
    // and may stand in any order.
    return move;
}

std::optional<ShufflePlanner::Swipe> ShufflePlanner::FindSwipe(std::span<const GridIndex> cells) const
{
    const auto isUsable = [&](const GridIndex& cell) { return std::ranges::count(cells, cell) > 0; };
    std::vector<Triple> lines;
    for (const GridIndex& cell : cells)
        for (const bool isHorizontal : {true, false})
            if (const Triple line{cell, isHorizontal}; isUsable(line.Min()) && isUsable(line.Max()))
                lines.push_back(line);
    // The search below stops at the first line that has a swipe, so the order of the lines decides
    // which one is used.
    Shuffle(lines);

    std::vector<Swipe> swipes;
    for (const Triple& line : lines) {
        for (const GridIndex& in : line.GetCells())
            for (const GridIndex& from : {in.Left(), in.Top(), in.Right(), in.Bottom()})
                if (!line.HasGrid(from) && isUsable(from))
                    swipes.push_back({line, in, from});
        // Earlier lines have added nothing, so all these swipes belong to the current line.
        if (!swipes.empty())
            return PickRandom(swipes);
    }
    return std::nullopt;
}

std::optional<ShufflePlanner::Move> ShufflePlanner::FindItems(std::span<const GridIndex> cells) const
{
    const auto idAt = [this](const GridIndex& cell) { return _levelData[cell].Id; };
    // All ids are tried for three items before any is tried for two, so an item is recoloured only
    // where no id occurs three times.
    for (const std::size_t wanted : {3u, 2u})
        for (const GridIndex& first : cells) {
            std::vector<GridIndex> same, others;
            for (const GridIndex& cell : cells)
                (idAt(cell) == idAt(first) ? same : others).push_back(cell);
            // In the second round exactly two can match, so a total of three ensures that others
            // isn't empty. With the ids 5, 5, 7 the item with 7 becomes the third and is to be
            // recoloured to 5.
            if (same.size() >= wanted && same.size() + others.size() >= 3) {
                const GridIndex third = wanted == 3 ? same[2] : others.front();
                return Move{
                    .From = {same[0], same[1], third},
                    .To = {},
                    .ItemId = idAt(first),
                    .Recolored = wanted == 3 ? GridIndex::Null : third
                };
            }
        }
    return std::nullopt;
}

void ShufflePlanner::PlaceInRound(std::vector<ItemData> items, std::vector<GridIndex> cells,
                                  std::vector<Placement>& placements)
{
    // First each item keeps its own cell where it can, and the others get the rest; then all move on by one,
    // so that every item changes its cell.
    std::vector<Placement> round;
    for (const ItemData& itemData : items) {
        // An item's own cell is missing here if one of the three planned items takes it.
        const auto own = std::ranges::find(cells, itemData.gridIndex);
        round.push_back({itemData, own != cells.end() ? *own : GridIndex::Null});
        if (own != cells.end())
            cells.erase(own);
    }
    for (Placement& placement : round)
        if (placement.To.IsNull()) {
            // Needs as many cells as items, or else the list runs empty here.
            placement.To = cells.back();
            cells.pop_back();
        }

    Shuffle(round);
    // With the cells a, b, c the items get b, c, a. A single item gets its own entry again, as (0
    // + 1) % 1 is 0.
    for (std::size_t i = 0; i < round.size(); ++i)
        placements.push_back({round[i].itemData, round[(i + 1) % round.size()].To});
}

} // namespace game
