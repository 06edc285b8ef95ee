#pragma once

#include "engine/Forward.h"

namespace game {

// Binds what sells for real money into the common scene, after the player's economy and the way to the
// server.
void BindShop(Container& scene);

} // namespace game
