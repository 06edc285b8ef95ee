#pragma once

namespace game {

// Whether the board is at rest: nothing falls, pops or is about to.
struct LevelSettleData {
    bool IsSettled = false;
    // The frame in which it last came to rest.
    int SettledFrame = 0;
};

} // namespace game
