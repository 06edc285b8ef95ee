#pragma once

#include "engine/Forward.h"

namespace game {

// Binds what the player owns and has reached, for the common scene, whose template has an EconomyInstaller.
void AddEconomyServices(Container& scene);

} // namespace game
