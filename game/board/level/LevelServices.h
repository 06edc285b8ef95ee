#pragma once

#include "engine/Forward.h"

namespace game {

// Binds all that a level consists of. Each try gets a container of its own, so that nothing of the last one
// is left; the containers above have what outlives a level.
void AddLevelServices(Container& level);

// For the container of the game's scene: what levels tell those who outlive them.
void DeclareLevelSignals(Container& scene);

} // namespace game
