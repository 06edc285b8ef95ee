#pragma once

#include "board/items/ItemColor.h"

namespace game {

// The colours whose items are being popped by discoballs. Nothing else chooses them meanwhile.
struct ZappedColorData {
    ItemColor Colors = ItemColor::None;

    bool IsZapped(ItemColor color) const { return (Colors & color) != ItemColor::None; }
};

} // namespace game
