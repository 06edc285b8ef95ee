#pragma once

#include "engine/Task.h"
#include "engine/Transform.h"

#include <functional>

namespace game {

using namespace engine;

// Scales so that the pivot, a point of the parent's space, stays where it is.
void ScaleFromPivot(Transform& target, const Vec3& pivot, const Vec3& newScale);

// Throws it with a velocity to the right and up. It falls until it has left the board far below.
Task<> SimulateProjectileThrow(Transform& target, Vec3 velocity, std::function<void()> onFallen = {},
                               float acceleration = -9.8f);

} // namespace game
