#pragma once

#include "liveops/LiveOpsProgressData.h"

namespace game {

// How the event of a tile goes.
struct StepEventTileData {
    // In ascending order.
    std::vector<LiveopsStep> Steps = column("steps");
    int TimeInMinutes = column("minutes");
};

// Throws where nobody could play the event.
void from_json(const Json& json, StepEventTileData& tile);

// What keeps the steps from being reached one after the other, or nothing.
std::string FindFault(const std::vector<LiveopsStep>& steps);

} // namespace game
