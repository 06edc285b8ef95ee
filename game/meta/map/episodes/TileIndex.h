#pragma once

#include <string>

namespace game {

// A cell of a city's map. On the screen X grows to the upper right and Y to the upper left.
struct TileIndex {
    int X = 0;
    int Y = 0;

    static const TileIndex Null;

    constexpr bool IsNull() const;
    constexpr bool operator==(const TileIndex&) const = default;

    constexpr TileIndex Left() const { return {X - 1, Y}; }
    constexpr TileIndex Right() const { return {X + 1, Y}; }
    constexpr TileIndex Top() const { return {X, Y - 1}; }
    constexpr TileIndex Bottom() const { return {X, Y + 1}; }

    // The cell's place in the order of drawing. Cells that lie further back have lower ones, and each has
    // room for 25 pictures below and above it.
    constexpr int SortValue() const { return 32742 - 750 * Y - 50 * X; }

    // "(2,3)". Saves know the cell by it, so it never changes.
    std::string ToString() const;
};

inline constexpr TileIndex TileIndex::Null{-1, -1};

constexpr bool TileIndex::IsNull() const
{
    return *this == Null;
}

} // namespace game
