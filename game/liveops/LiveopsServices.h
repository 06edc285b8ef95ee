#pragma once

#include "engine/Forward.h"

namespace game {

// Binds the live events. The common scene has them, so that they run on the map and in levels.
void BindLiveops(Container& scene);

} // namespace game
