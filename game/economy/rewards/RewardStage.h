#pragma once

#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// Parent of rewards and their effects outside of screens and popups. It lies over everything else and covers
// the screen, so its centre is that of the screen.
class RewardStage : public RectComponent {};

} // namespace game
