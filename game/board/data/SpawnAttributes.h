#pragma once

#include "board/items/ItemColor.h"

#include <array>

namespace game {

// Why an item comes to the board.
enum class SpawnSource {
    BoardInitialization = -1,
    Merge = -2,
    Spawner = -3,
    ItemGenerator = -4,
    Shuffle = -5,
    Combo = -6,
    Discoball = -7,
    Enhanced = -8,
    PreLevelBooster = -9,
    SpreadingItem = -10,
    Blender = -11,
    EndGameOffer = -12,
};

// An item's attributes in a level file, besides its kind.
struct SpawnAttributes {
    // 0 is full health.
    int InitialHealth = 0;
    // The colours of the things inside the item, from the top left to the bottom right. All are None where
    // the file says nothing.
    std::array<ItemColor, 4> Contents{};

    bool operator==(const SpawnAttributes&) const = default;
};

// An item that is still to be made.
struct SpawnItem {
    int ItemId;
    SpawnAttributes Attributes;
};

} // namespace game
