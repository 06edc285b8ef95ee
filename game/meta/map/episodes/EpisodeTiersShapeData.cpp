/*
 * Holds the fixed layouts of cities as flat tables and answers which tier a cell belongs to. Get
 * hands out one shared object per shape, and each object only views its table. Lookups and the
 * grouping by tier go through the same index, X * size + Y.
 */
#include "meta/map/episodes/EpisodeTiersShapeData.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <stdexcept>

namespace game {

namespace {

// The tier of each cell. A row of these tables is a column of the map: X grows downwards, Y to the right.
// clang-format off
constexpr std::array<signed char, 9> shape1{
    2,  0, 1,
    0, -2, 0,
    1,  0, 2,
};
constexpr std::array<signed char, 25> shape2{
    -1,  2,  2, -1, -1,
     2,  1,  0,  1, -1,
     2,  0, -2,  0,  2,
    -1,  1,  0,  1,  2,
    -1, -1,  2,  2, -1,
};
constexpr std::array<signed char, 25> shape3{
    -1, 2,  2, 2, -1,
     2, 1,  0, 1,  2,
     2, 0, -2, 0,  2,
     2, 1,  0, 1,  2,
    -1, 2,  2, 2, -1,
};
constexpr std::array<signed char, 25> shape4{
    3, 2,  2, 2, 3,
    2, 1,  0, 1, 2,
    2, 0, -2, 0, 2,
    2, 1,  0, 1, 2,
    3, 2,  2, 2, 3,
};
constexpr std::array<signed char, 49> shape5{
    -1, -1, 2,  3, 2, -1, -1,
    -1, -1, 2,  2, 2, -1, -1,
     2,  2, 1,  0, 1,  2,  2,
     3,  2, 0, -2, 0,  2,  3,
     2,  2, 1,  0, 1,  2,  2,
    -1, -1, 2,  2, 2, -1, -1,
    -1, -1, 2,  3, 2, -1, -1,
};
constexpr std::array<signed char, 49> shape6{
    4, 3, 3,  3, 3, 3, 4,
    3, 2, 2,  2, 2, 2, 3,
    3, 2, 1,  0, 1, 2, 3,
    3, 2, 0, -2, 0, 2, 3,
    3, 2, 1,  0, 1, 2, 3,
    3, 2, 2,  2, 2, 2, 3,
    4, 3, 3,  3, 3, 3, 4,
};
// clang-format on

} // namespace

const EpisodeTiersShapeData& EpisodeTiersShapeData::Get(int shapeIndex)
{
    // The spans stay valid because the tables are constants that live as long as the program. The
    // size must be the side of its table: 3 for 9 values, 5 for 25, 7 for 49.
    static const std::array<EpisodeTiersShapeData, Count> shapes{
        EpisodeTiersShapeData(3, shape1), EpisodeTiersShapeData(5, shape2), EpisodeTiersShapeData(5, shape3),
        EpisodeTiersShapeData(5, shape4), EpisodeTiersShapeData(7, shape5), EpisodeTiersShapeData(7, shape6),
    };
    if (shapeIndex < 1 || shapeIndex > Count)
        throw std::out_of_range(fmt::format("There is no city of the shape {}.", shapeIndex));
    return shapes[static_cast<std::size_t>(shapeIndex - 1)];
}

int EpisodeTiersShapeData::GetTierOfTileIndex(const TileIndex& cell) const
{
    // In shape 1, (0,2) is at 0 * 3 + 2 and has tier 1. Cells outside the square count as cells
    // without a tile, so callers may pass any neighbour.
    return Contains(cell) ? _tiers[static_cast<std::size_t>(cell.X * _size + cell.Y)] : NonPlayField;
}

int EpisodeTiersShapeData::GetTierTileCount() const
{
    // Both special values are negative, so shape 1 gives 8.
    return static_cast<int>(std::ranges::count_if(_tiers, [](int tier) { return tier >= 0; }));
}

std::vector<EpisodeTiersShapeData::Tier> EpisodeTiersShapeData::GetTierIndices() const
{
    std::vector<Tier> tiers;
    for (int x = 0; x < _size; ++x)
        for (int y = 0; y < _size; ++y) {
            const int number = GetTierOfTileIndex({x, y});
            if (number < 0)
                continue;
            // Tiers stand in order of first appearance, not by number: shape 1 gives 2, 0, 1.
            // Sorting them would change that order.
            auto tier = std::ranges::find(tiers, number, &Tier::Number);
            if (tier == tiers.end())
                tier = tiers.insert(tiers.end(), Tier{.Number = number, .Cells = {}});
            tier->Cells.push_back({x, y});
        }
    return tiers;
}

} // namespace game
