#pragma once

#include "engine/Forward.h"

namespace game {

// Adds the services of the player's inventory, progress and rewards to the common scene. The bundle "common"
// has to be loaded, and the scene also needs a LastPlayedLevelData.
void BindEconomy(Container& scene);

} // namespace game
