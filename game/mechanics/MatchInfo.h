#pragma once

#include "board/data/Grid.h"
#include "board/items/ItemColor.h"
#include "mechanics/MatchShapes.h"

#include <span>
#include <string>

namespace game {

// Whether the player has made a match or pieces have fallen together.
enum class MatchCause { Swipe, Cascade };

// Cells that match: they pop, or they merge into a special item.
struct MatchInfo {
    static constexpr int Pop = -1;

    MatchInfo() = default;
    MatchInfo(int matchType, ItemColor color) : MatchType(matchType), MatchColor(color) {}

    // Pop, or the kind of special item that it makes.
    int MatchType = Pop;
    ItemColor MatchColor = ItemColor::None;
    // Cell of the new special item.
    GridIndex RootGrid = GridIndex::Null;

    bool IsPop() const { return MatchType == Pop; }
    // In the order in which they were added, each once.
    std::span<const GridIndex> MatchedGrids() const { return {_cells.data(), _count}; }
    // Ignores the layer.
    bool HasGrid(const GridIndex& cell) const;

    void AddGrid(const GridIndex& cell);
    template <class Shape> void Add(const Shape& shape)
    {
        for (const GridIndex& cell : shape.GetCells())
            AddGrid(cell);
    }
    // For the log.
    std::string ToString() const;
    // Nearest to the root first.
    void SortByDistanceToRoot();

private:
    std::array<GridIndex, LevelConstants::MaxGridAmount> _cells;
    std::size_t _count = 0;
    Grid<bool> _has;
};

} // namespace game
