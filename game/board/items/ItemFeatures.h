#pragma once

#include "board/items/Flags.h"

#include <cstdint>

namespace game {

// Properties of an item for the board's rules. The comments complete "The item ...".
enum class ItemFeatures : std::uint32_t {
    None = 0,

    // ... doesn't fall.
    Static = 1 << 0,
    Swipeable = 1 << 1,
    Tappable = 1 << 2,
    // ... is hit by a match beside it.
    BreakableByMatchItem = 1 << 3,
    // ... is hit by special items and boosters.
    BreakableBySpecialItem = 1 << 4,
    // ... is hit once for each cell of a match that touches it, not once altogether.
    BreakableNonDistinct = 1 << 5,
    // ... may slide diagonally.
    CrossDrop = 1 << 6,
    // ... keeps what lies under it from matching and popping.
    MatchBlocking = 1 << 7,
    Matchable = 1 << 8,
    SpecialItemCombo = 1 << 9,
    PreventsPoppingBelowWhileIsPopping = 1 << 10,
    // ... is collected when it reaches the ground.
    PopOnGround = 1 << 11,
    // ... is a target for helibombs, even if nothing can break it.
    Targetable = 1 << 12,

    // The features of each family of items.
    MatchItem = Swipeable | BreakableBySpecialItem | CrossDrop | Matchable,
    SpecialItem = Swipeable | Tappable | BreakableBySpecialItem | CrossDrop,
    SmallTNT = BreakableBySpecialItem,
    Box = Static | BreakableByMatchItem | BreakableBySpecialItem,
    Chocolate = Box,
    IceBox = Box,
    Blender = Box,
    Donuts = Box | BreakableNonDistinct,
    Popsicle = Box | PreventsPoppingBelowWhileIsPopping,
    Bush = Box | MatchBlocking,
    CandyStick = Bush,
    Biscuit = Static | BreakableBySpecialItem,
    Jam = Static,
    Gnome = Swipeable | BreakableBySpecialItem,
    CookieJar = Gnome | BreakableByMatchItem,
    Mushroom = Swipeable | MatchBlocking | PopOnGround | Targetable,
};
void AreFlags(ItemFeatures);

} // namespace game
