#pragma once

#include "board/items/Flags.h"

#include <cstdint>

namespace game {

// The colour by which items match, or a set of them.
enum class ItemColor : std::uint8_t { None = 0, Red = 1, Yellow = 2, White = 4, Blue = 8, Green = 16 };
void AreFlags(ItemColor);

} // namespace game
