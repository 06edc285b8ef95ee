#pragma once

#include "board/data/GridIndex.h"
#include "board/data/LevelDirection.h"

#include <vector>

namespace game {

struct LevelParseData;

// The ice cream that grows out of a popsicle's machine, as a level draws it.
struct PopsicleStick {
    static constexpr std::size_t MaxLength = 10;

    LevelDirection Direction = LevelDirection::Center;
    // From the machine to the end. Empty if the level has drawn none, which is an error.
    std::vector<GridIndex> Cells;

    // Follows the tiles that the level has drawn beside the machine. If there are several sticks, it takes
    // the first one up, right, down or left.
    static PopsicleStick Find(const LevelParseData& level, const GridIndex& machine);
};

} // namespace game
