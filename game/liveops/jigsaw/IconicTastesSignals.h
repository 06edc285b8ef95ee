#pragma once

#include <string>

namespace game {

// For reports, of the common scene: the last piece of a jigsaw lies in its place.
struct AnalyticsIconicTastesCompleteSignal {
    // The puzzle's name.
    std::string PuzzleType;
};

} // namespace game
