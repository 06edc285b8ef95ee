#pragma once

#include "engine/Forward.h"

namespace game {

// Binds what all of the game stands on: saves, time, bundles, the log. They live as long as the process.
void BindAppServices(Container& process);

} // namespace game
