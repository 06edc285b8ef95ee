#pragma once

#include <string>

namespace game {

// For reports, declared by the common scene: a jigsaw is complete.
struct AnalyticsIconicTastesCompleteSignal {
    // The puzzle's name.
    std::string PuzzleType;
};

} // namespace game
