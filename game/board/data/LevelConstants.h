#pragma once

namespace game::LevelConstants {

// The largest board. The board's buffers are made for this size, so that they never have to grow.
inline constexpr int MaxWidth = 9;
inline constexpr int MaxHeight = 11;
inline constexpr int MaxGridAmount = MaxWidth * MaxHeight;

// The goal panel has no room for more.
inline constexpr int MaxGoals = 4;

// Cells are squares of one world unit.
inline constexpr float ItemSize = 1;

} // namespace game::LevelConstants
