#pragma once

#include "engine/tweens/Tween.h"

namespace game {

using namespace engine;

// Lets the target spring out and swing back to its full size, because it was touched or got something. Ends
// all other tweens of the target, so a second punch begins anew.
Tween Punch(Transform& target, float power = 0.1f, Seconds duration = 0.2s);

} // namespace game
