/*
 * Orders the free coloured pieces by how much the player would lose if a special item replaced
 * them. Each cell is scored against all possible moves, then the cells are sorted with the lowest
 * score first, so callers should take them from the front.
 */
#include "level_scene/start/SpawnGridFinderForSpecialItem.h"

#include "app/util/CollectionExtensions.h"
#include "board/data/ItemId.h"
#include "mechanics/PossibleMatchData.h"
#include "specials/BoardItemInfo.h"

#include <algorithm>

namespace game {

namespace {

// The steps of ten keep a better item ahead of several lesser ones. With the point for the move
// itself, nine helibomb moves give 9 * 11 = 99, still less than 101 for one rocket.
int ValueOf(int specialItem)
{
    switch (specialItem) {
    case ItemId::Discoball:
        return 10000;
    case ItemId::TNT:
        return 1000;
    case ItemId::Rocket:
        return 100;
    case ItemId::Helibomb:
        return 10;
    default:
        return 0;
    }
}

} // namespace

std::vector<GridIndex> SpawnGridFinderForSpecialItem::SelectedGridIndices() const
{
    struct Candidate {
        GridIndex Cell;
        int Points;
    };
    std::vector<Candidate> candidates;
    for (const GridIndex& cell : _boardItemInfo.FindMatchItems())
        candidates.push_back({cell, GetPoints(cell)});
    // Among equals chance decides.
    Shuffle(candidates);
    // Must be stable, or the shuffled order among equal scores would be lost.
    std::ranges::stable_sort(candidates, {}, &Candidate::Points);

    std::vector<GridIndex> cells;
    for (const Candidate& candidate : candidates)
        cells.push_back(candidate.Cell);
    return cells;
}

int SpawnGridFinderForSpecialItem::GetPoints(const GridIndex& cell) const
{
    int points = 0;
    for (const PossibleMatch& move : _possibleMatchData.PossibleMatches) {
        // Other kinds of moves don't depend on the colours that are replaced here, so they earn a
        // cell nothing.
        const bool isMatch = move.Result == SwapResult::DefaultMatch || move.Result == SwapResult::Merge;
        if (!isMatch || (move.From != cell && !move.Match.HasGrid(cell)))
            continue;
        ++points;
        // The piece on the target cell is swapped away and isn't needed for the item. For a rocket
        // it gets 1 + 1 = 2 points, while the moved piece and the matched ones get 1 + 100 = 101.
        if (move.Result == SwapResult::Merge)
            points += move.To == cell ? 1 : ValueOf(move.Match.MatchType);
    }
    return points;
}

} // namespace game
