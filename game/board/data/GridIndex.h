#pragma once

#include <array>
#include <cmath>
#include <cstddef>
#include <cstdlib>
#include <functional>
#include <string>

namespace game {

// A cell of the board: column, row (0 is the top row, the cell below is Y + 1) and layer. The main items lie
// on the main layer, which is meant where no layer is named. What covers them lies on layer 1 and above, what
// lies under them on layer -1 and below. The cell may lie outside the board.
struct GridIndex {
    static constexpr int MainLayer = 0;

    int X = 0;
    int Y = 0;
    int Layer = MainLayer;

    static const GridIndex Null;

    constexpr bool IsNull() const;
    constexpr bool operator==(const GridIndex&) const = default;
    // Whether both are the same column and row, whatever their layers.
    constexpr bool IsSameGrid(const GridIndex& other) const { return X == other.X && Y == other.Y; }

    constexpr GridIndex Left(int by = 1) const { return {X - by, Y, Layer}; }
    constexpr GridIndex Right(int by = 1) const { return {X + by, Y, Layer}; }
    constexpr GridIndex Top(int by = 1) const { return {X, Y - by, Layer}; }
    constexpr GridIndex Bottom(int by = 1) const { return {X, Y + by, Layer}; }
    constexpr GridIndex TopLeft() const { return {X - 1, Y - 1, Layer}; }
    constexpr GridIndex TopRight() const { return {X + 1, Y - 1, Layer}; }
    constexpr GridIndex BottomLeft() const { return {X - 1, Y + 1, Layer}; }
    constexpr GridIndex BottomRight() const { return {X + 1, Y + 1, Layer}; }
    constexpr GridIndex OnLayer(int layer) const { return {X, Y, layer}; }
    // The cells above, to the right, below and to the left. They may lie outside the board.
    constexpr std::array<GridIndex, 4> Neighbors() const;

    // Orders cells by row, then by column.
    constexpr int SortValue() const { return X + Y * 100; }

    // The results lie on the main layer, whatever the layers of the operands.
    friend constexpr GridIndex operator+(const GridIndex& a, const GridIndex& b)
    {
        return {a.X + b.X, a.Y + b.Y};
    }
    friend constexpr GridIndex operator-(const GridIndex& a, const GridIndex& b)
    {
        return {a.X - b.X, a.Y - b.Y};
    }

    static int DistanceSqr(const GridIndex& a, const GridIndex& b)
    {
        return (a.X - b.X) * (a.X - b.X) + (a.Y - b.Y) * (a.Y - b.Y);
    }
    static float Distance(const GridIndex& a, const GridIndex& b)
    {
        return std::sqrt(static_cast<float>(DistanceSqr(a, b)));
    }
    static int ManhattanDistance(const GridIndex& a, const GridIndex& b)
    {
        return std::abs(a.X - b.X) + std::abs(a.Y - b.Y);
    }
    static bool IsAdjacent(const GridIndex& a, const GridIndex& b) { return ManhattanDistance(a, b) == 1; }

    // "(2,3)#0"
    std::string ToString() const;
};

inline constexpr GridIndex GridIndex::Null{-1, -1, -1};

constexpr bool GridIndex::IsNull() const
{
    return *this == Null;
}

constexpr std::array<GridIndex, 4> GridIndex::Neighbors() const
{
    return {Top(), Right(), Bottom(), Left()};
}

} // namespace game

template <> struct std::hash<game::GridIndex> {
    std::size_t operator()(const game::GridIndex& cell) const
    {
        return static_cast<std::size_t>((cell.Layer * 1024 + cell.Y) * 1024 + cell.X);
    }
};
