#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"

namespace engine {
struct Options;
}

namespace game {

using namespace engine;

class UserPrefs;

// Takes developers straight to what they want to see: `./play --level 12` begins in that level, and
// `./play --map 12` on the map of a player who has come to it. `./play --city ep02_tokyo` begins on the map
// of Tokyo, and the player is rich enough to build all of it.
class Shortcut : public Initializable {
public:
    void Initialize() override;

    // Whether the scenes are to begin with the level. Only the first time, so that the player can go on.
    bool TakeToLevel();

private:
    Options& _options = inject;
    UserPrefs& _userPrefs = inject;

    bool _leadsToLevel = false;
};

} // namespace game
