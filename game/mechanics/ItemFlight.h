#pragma once

#include "engine/Types.h"

namespace game {

using namespace engine;

class Item;
struct ItemData;

// How items fly to other cells when the whole board is mixed, above all that stays.
namespace ItemFlight {

inline constexpr Seconds Duration{0.75f};

void Begin(const Item& item, Vec2 target);
// The item lies among the others of its cell again.
void End(const ItemData& itemData);

} // namespace ItemFlight

} // namespace game
