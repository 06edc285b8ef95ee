#pragma once

#include "board/items/Flags.h"

#include <cstdint>

namespace game {

// On which sides of its cell a piece goes on.
enum class TileableSides : std::uint8_t {
    None = 0,
    Top = 1 << 0,
    Right = 1 << 1,
    Bottom = 1 << 2,
    Left = 1 << 3,

    TopRight = Top | Right,
    BottomRight = Bottom | Right,
    BottomLeft = Bottom | Left,
    TopLeft = Top | Left,
};
void AreFlags(TileableSides);

// The corners drawn on top, in the order of the sheets.
enum class TileableCorners : std::uint8_t {
    None = 0,

    // The piece goes on at both sides of the corner, but not across it.
    InsideTopRight = 1 << 0,
    InsideBottomRight = 1 << 1,
    InsideBottomLeft = 1 << 2,
    InsideTopLeft = 1 << 3,

    // Two pieces touch only at this corner, and the lower one draws a bridge to the upper.
    MergedTopRight = 1 << 4,
    MergedTopLeft = 1 << 5,
};
void AreFlags(TileableCorners);

} // namespace game
