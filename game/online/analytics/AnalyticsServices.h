#pragma once

#include "engine/Forward.h"

namespace game {

// Binds what reports how the game is played, and what calls the player back to it, into the common scene:
// after all that they know about.
void BindAnalytics(Container& scene);

} // namespace game
