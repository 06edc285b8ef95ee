#pragma once

#include "engine/Types.h"

#include <optional>

namespace game {

using namespace engine;

// What hits where a helibomb lands.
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

// Who looks for a target.
struct HelibombRequest {
    HelibombType Type = HelibombType::Default;
    // Its PoolInstanceId, under which it claims its targets.
    int HelibombId;
    // Of two equal targets it flies to one that isn't near. Nothing where all are as good.
    std::optional<Vec2> Position;
    // It comes from jam, which then grows where it lands.
    bool IsSpreading = false;
};

} // namespace game
