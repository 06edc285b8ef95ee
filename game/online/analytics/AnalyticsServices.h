#pragma once

#include "engine/Forward.h"

namespace game {

// Binds analytics and notifications into the common scene. Call it after all other services are bound.
void BindAnalytics(Container& scene);

} // namespace game
