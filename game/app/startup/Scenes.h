#pragma once

#include "engine/Forward.h"

namespace game {

// Adds what shows the game to the process container. When the container opens, the first loading view
// appears, and the scenes are loaded behind it.
void BindScenes(Container& process);

} // namespace game
