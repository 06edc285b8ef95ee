#pragma once

namespace game {

// How levels are played that tools start. Both are false in a usual game.
struct GameDemoModel {
    // A level is only tried out: the player's progress stays as it is.
    bool IsDemo = false;
    // Levels are played by the program.
    bool IsAutoPlay = false;
};

} // namespace game
