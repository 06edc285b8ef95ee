#pragma once

#include "board/items/ItemColor.h"

namespace game {

// The colours on which discoballs and blenders are working. Other discoballs and blenders choose different
// ones meanwhile, unless the player has swapped a discoball with a piece of such a colour.
struct ZappedColorData {
    ItemColor Colors = ItemColor::None;

    bool IsZapped(ItemColor color) const { return (Colors & color) != ItemColor::None; }
};

} // namespace game
