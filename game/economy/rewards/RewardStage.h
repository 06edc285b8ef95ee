#pragma once

#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// Where rewards and what flies out of them are seen when they aren't part of a screen or popup: over
// everything else. It covers the screen, so its middle is that of the screen.
class RewardStage : public RectComponent {};

} // namespace game
