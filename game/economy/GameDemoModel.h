#pragma once

namespace game {

struct GameDemoModel {
    // A level is only tried out: the player's progress stays as it is.
    bool IsDemo = false;
    // The levels play themselves.
    bool IsAutoPlay = false;
};

} // namespace game
