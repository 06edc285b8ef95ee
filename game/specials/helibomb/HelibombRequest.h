#pragma once

#include "engine/Types.h"

#include <optional>

namespace game {

using namespace engine;

// What a helibomb carries, which decides what it hits where it lands.
enum class HelibombType {
    // The helibomb itself hits an item.
    Default,
    // A TNT: the square of five by five cells around it.
    TNTCombo,
    // A rocket: its row and its column.
    RocketCombo,
    // The booster's: a square of three by three cells.
    Chilibomb,
};

// A helibomb that looks for a target.
struct HelibombRequest {
    HelibombType Type = HelibombType::Default;
    // The number under which it claims its targets: see HelibombClaims.
    int HelibombId;
    // Where the helibomb is: of two equal targets it prefers one that isn't near. Empty where the distance
    // doesn't matter.
    std::optional<Vec2> Position;
    // Carries jam, which grows where the helibomb lands.
    bool IsSpreading = false;
};

} // namespace game
