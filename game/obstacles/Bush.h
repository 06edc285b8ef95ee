#pragma once

#include "obstacles/Obstacle.h"

namespace game {

// Covers a cell, so that what lies there can't match, move or be hit.
class Bush : public Obstacle {};

} // namespace game
