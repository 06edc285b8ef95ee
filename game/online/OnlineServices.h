#pragma once

#include "engine/Forward.h"

namespace game {

// Binds InternetConnectivity and RemoteConfig, which live as long as the process.
void BindConnectivity(Container& process);

// Binds all that talks to the game's server into the common scene. Call it after the services that hold the
// player's progress are bound.
void BindServer(Container& scene);

} // namespace game
