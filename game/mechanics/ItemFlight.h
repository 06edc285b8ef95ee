#pragma once

#include "engine/Types.h"

namespace game {

using namespace engine;

class Item;
struct ItemData;

// The flight of items to new cells, above all that stay, when a shuffle or the ladle mixes the board.
namespace ItemFlight {

inline constexpr Seconds Duration{0.75f};

void Begin(const Item& item, Vec2 target);
// Gives the item the drawing order of its new cell. Call it when the flight has ended.
void End(const ItemData& itemData);

} // namespace ItemFlight

} // namespace game
