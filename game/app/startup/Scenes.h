#pragma once

#include "engine/Forward.h"

namespace game {

// Binds what shows the game. When the container opens, the first loading view is there and the scenes follow.
void BindScenes(Container& process);

} // namespace game
