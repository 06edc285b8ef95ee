/*
 * Describes the two basic shapes, a line of three and a square, by one cell each and derives the
 * others from it. Both offer GetCells and HasGrid, so templates can take either.
 */
#pragma once

#include "board/data/GridIndex.h"

#include <algorithm>
#include <array>

namespace game {

// The first two connections are between parallel lines, the last between lines at right angles.
enum class TripleConnection { None, HorizontalIntersection, VerticalIntersection, CrossIntersection };

// Three cells in a line.
struct Triple {
    GridIndex Center;
    bool IsHorizontal;

    GridIndex Min() const { return IsHorizontal ? Center.Left() : Center.Top(); }
    GridIndex Max() const { return IsHorizontal ? Center.Right() : Center.Bottom(); }
    // Runs from left to right or from top to bottom, with the centre in the middle.
    std::array<GridIndex, 3> GetCells() const { return {Min(), Center, Max()}; }
    bool HasGrid(const GridIndex& cell) const { return std::ranges::count(GetCells(), cell) > 0; }

    // How two triples share cells.
    static TripleConnection GetConnectionType(const Triple& a, const Triple& b);

    bool operator==(const Triple&) const = default;
};

// A block of two by two cells.
struct Square {
    GridIndex TopLeft;

    std::array<GridIndex, 4> GetCells() const
    {
        return {TopLeft, TopLeft.Right(), TopLeft.Bottom(), TopLeft.BottomRight()};
    }
    bool HasGrid(const GridIndex& cell) const { return std::ranges::count(GetCells(), cell) > 0; }

    bool operator==(const Square&) const = default;
};

} // namespace game
