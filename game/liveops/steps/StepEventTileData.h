#pragma once

#include "liveops/LiveOpsProgressData.h"

namespace game {

// The highest number of changes that the record of a live event may count. It is far below the largest int,
// so that later changes can't overflow it.
inline constexpr int MostRecordChanges = 1'000'000'000;

// How the event of a tile goes.
struct StepEventTileData {
    // In ascending order.
    std::vector<LiveopsStep> Steps = column("steps");
    int TimeInMinutes = column("minutes");
};

// Throws where nobody could play the event.
void from_json(const Json& json, StepEventTileData& tile);

// Says what is wrong with the steps; empty if nothing is.
std::string FindFault(const std::vector<LiveopsStep>& steps);

} // namespace game
