#pragma once

#include "engine/Forward.h"

namespace game {

// Binds the services that know the player's city but don't show it. The bundle with the list of episodes must
// be loaded.
void BindEpisodes(Container& scene);

} // namespace game
