#pragma once

#include "engine/Forward.h"

namespace game {

// Binds what tells whether there is a connection, and what is set from afar for all players. It lives as long
// as the process.
void BindConnectivity(Container& process);

// Binds the way to the player's progress on the server into the common scene, after what it consists of.
void BindServer(Container& scene);

} // namespace game
