/*
 * Collects the cells of a match in a fixed array, with a grid of flags beside it that answers
 * quickly whether a cell is in.
 */
#include "mechanics/MatchInfo.h"

#include <algorithm>
#include <fmt/format.h>

namespace game {

bool MatchInfo::HasGrid(const GridIndex& cell) const
{
    return _has.Contains(cell) && _has[cell];
}

void MatchInfo::AddGrid(const GridIndex& cell)
{
    // Keeps each cell single, so _count can't outgrow the array.
    if (_has[cell])
        return;
    _has[cell] = true;
    _cells[_count++] = cell;
}

std::string MatchInfo::ToString() const
{
    std::string cells;
    for (const GridIndex& cell : MatchedGrids())
        cells += cell.ToString() + ' ';
    return fmt::format("MatchInfo - {} - [ {}]", MatchType, cells);
}

void MatchInfo::SortByDistanceToRoot()
{
    const auto isNearer = [this](const GridIndex& a, const GridIndex& b) {
        return GridIndex::DistanceSqr(a, RootGrid) < GridIndex::DistanceSqr(b, RootGrid);
    };
    // Cells at the same distance keep their order.
    const auto end = _cells.begin() + static_cast<std::ptrdiff_t>(_count);
    // An insertion sort: each cell is rotated into place behind those that are as near or nearer.
    for (auto cell = _cells.begin(); cell != end; ++cell)
        std::rotate(std::upper_bound(_cells.begin(), cell, *cell, isNearer), cell, cell + 1);
}

} // namespace game
