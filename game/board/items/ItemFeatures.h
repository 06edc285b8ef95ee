#pragma once

#include "board/items/Flags.h"

#include <cstdint>

namespace game {

// What the rules of the board may do with an item.
enum class ItemFeatures : std::uint32_t {
    None = 0,

    // Doesn't fall.
    Static = 1 << 0,
    Swipeable = 1 << 1,
    Tappable = 1 << 2,
    // By a match beside it.
    BreakableByMatchItem = 1 << 3,
    // By special items and boosters.
    BreakableBySpecialItem = 1 << 4,
    // A match beside it hits it once for each touching cell, not once altogether.
    BreakableNonDistinct = 1 << 5,
    // May slide diagonally.
    CrossDrop = 1 << 6,
    // What lies under it doesn't match, and no pop reaches it.
    MatchBlocking = 1 << 7,
    Matchable = 1 << 8,
    SpecialItemCombo = 1 << 9,
    PreventsPoppingBelowWhileIsPopping = 1 << 10,
    // Is collected where it comes to the ground.
    PopOnGround = 1 << 11,
    // By helibombs, even if nothing can break it.
    Targetable = 1 << 12,

    // What each family of items has.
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
