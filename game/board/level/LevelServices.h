#pragma once

#include "engine/Forward.h"

namespace game {

// Each try of a level gets a container of its own, so that nothing of the last one is left; its parents have
// what outlives a level.
void AddLevelServices(Container& level);

// Declares the signals of levels that are also heard outside them, in the container of the game's scene.
void DeclareLevelSignals(Container& scene);

} // namespace game
