#pragma once

#include "board/data/GridIndex.h"
#include "board/data/LevelConstants.h"

#include <array>

namespace game {

// A value for each cell of the largest board: `_heights[{x, y}]`. Layers are ignored and bounds aren't
// checked: ask Contains() where a cell may lie outside.
template <class T> class Grid {
public:
    T& operator[](const GridIndex& cell) { return _cells[Place(cell)]; }
    const T& operator[](const GridIndex& cell) const { return _cells[Place(cell)]; }

    bool Contains(const GridIndex& cell) const
    {
        return cell.X >= 0 && cell.X < LevelConstants::MaxWidth && cell.Y >= 0 &&
               cell.Y < LevelConstants::MaxHeight;
    }
    void Fill(const T& value) { _cells.fill(value); }

private:
    static std::size_t Place(const GridIndex& cell)
    {
        return static_cast<std::size_t>(cell.Y * LevelConstants::MaxWidth + cell.X);
    }

    std::array<T, LevelConstants::MaxGridAmount> _cells{};
};

} // namespace game
