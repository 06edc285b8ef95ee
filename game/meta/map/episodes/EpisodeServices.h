#pragma once

#include "engine/Forward.h"

namespace game {

// Binds what knows the player's city, whether it is seen or not. The bundle with the list of episodes must be
// loaded.
void BindEpisodes(Container& scene);

} // namespace game
