#pragma once

namespace game::LevelConstants {

// The largest board. Every buffer of the board is made for it, so that playing allocates nothing.
inline constexpr int MaxWidth = 9;
inline constexpr int MaxHeight = 11;
inline constexpr int MaxGridAmount = MaxWidth * MaxHeight;

// The goal panel has no room for more.
inline constexpr int MaxGoals = 4;

// Cells are squares of one world unit.
inline constexpr float ItemSize = 1;

} // namespace game::LevelConstants
