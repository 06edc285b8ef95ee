#pragma once

#include "board/data/GridIndex.h"

#include <algorithm>
#include <stdexcept>
#include <string>

namespace game {

// A special item goes off, or something that has the force of one.
struct Explosion {
    // What the enhanced mode has charged goes off twice.
    enum class Turn {
        Only,
        First,
        // For the live events it counts for both.
        Second,
        // A single explosion does the work of two.
        Both,
    };

    // The kind. Combinations and boosters have one, too.
    int ItemId = 0;
    GridIndex Center;
    Turn turn = Turn::Only;
    // Of the second one, and of what that sends elsewhere.
    bool IsBlue = false;
};

// What a family of explosions knows of the kind, each of which is a struct with an ItemId. Other kinds don't
// belong to the family: to ask for them is a mistake.
template <class Kinds> const auto& FindKind(const Kinds& kinds, int itemId)
{
    const auto found = std::ranges::find_if(kinds, [&](const auto& kind) { return kind.ItemId == itemId; });
    if (found == std::ranges::end(kinds))
        throw std::invalid_argument("No item " + std::to_string(itemId) + " explodes like that");
    return *found;
}

} // namespace game
