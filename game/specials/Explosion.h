#pragma once

#include "board/data/GridIndex.h"

#include <algorithm>
#include <stdexcept>
#include <string>

namespace game {

// A special item goes off, or something that has the force of one.
struct Explosion {
    // An item that the enhanced mode has charged explodes twice.
    enum class Turn {
        Only,
        First,
        // The second explosion. Only now do the live events count both.
        Second,
        // A single explosion that counts as two: a charged helibomb explodes once, but two fly off.
        Both,
    };

    // The kind. Combinations and boosters have one, too.
    int ItemId = 0;
    GridIndex Center;
    Turn turn = Turn::Only;
    // Whether it is drawn in blue, like the second of two explosions and whatever that sends off.
    bool IsBlue = false;
};

// Finds the entry with this ItemId in a table of kinds; throws where there is none.
template <class Kinds> const auto& FindKind(const Kinds& kinds, int itemId)
{
    const auto found = std::ranges::find_if(kinds, [&](const auto& kind) { return kind.ItemId == itemId; });
    if (found == std::ranges::end(kinds))
        throw std::invalid_argument("No item " + std::to_string(itemId) + " explodes like that");
    return *found;
}

} // namespace game
