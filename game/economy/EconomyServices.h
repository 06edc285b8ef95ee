#pragma once

#include "engine/Forward.h"

namespace game {

// Binds what the player owns and has reached, and what gives and takes it, into the common scene. Its bundle
// "common" must be loaded, and the scene has a LastPlayedLevelData.
void BindEconomy(Container& scene);

} // namespace game
