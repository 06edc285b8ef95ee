#pragma once

#include "engine/scene/Transform.h"
#include "engine/tasks/Task.h"

#include <functional>

namespace game {

using namespace engine;

// Scales so that the pivot, a point of the parent's space, stays where it is.
void ScaleFromPivot(Transform& target, const Vec3& pivot, const Vec3& newScale);

// Moves `target` along the path of a throw until it is far below the board, then calls onFallen.
Task<> SimulateProjectileThrow(Transform& target, Vec3 velocity, std::function<void()> onFallen = {},
                               float acceleration = -9.8f);

} // namespace game
