#pragma once

#include "engine/tweens/Tween.h"

namespace game {

using namespace engine;

// Springs out and swings back to its full size: it was touched, or it got something. Whatever else moves it
// ends, so a second punch begins anew.
Tween Punch(Transform& target, float power = 0.1f, Seconds duration = 0.2s);

} // namespace game
