#pragma once

#include "engine/Forward.h"

namespace game {

// Binds what all of the game stands on: saves, time, bundles. They live as long as the process.
void BindAppServices(Container& process);
// Writes the log to files from now on. Not for tests, which read the log themselves.
void BindLogging(Container& process);

} // namespace game
