#pragma once

#include "obstacles/Obstacle.h"

namespace game {

// Falls and can be swapped like a piece. Only special items break it.
class Gnome : public Obstacle {};

} // namespace game
