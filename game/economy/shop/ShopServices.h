#pragma once

#include "engine/Forward.h"

namespace game {

// Adds the services that sell for real money to the common scene. Call it after BindEconomy() and
// BindServer().
void BindShop(Container& scene);

} // namespace game
