#pragma once

#include "engine/Types.h"

namespace game {

using namespace engine;

// The place on the screen to which collected items fly.
class IGoalPanel {
public:
    virtual Vec3 GetCollectPosition(int goalId) const = 0;

protected:
    ~IGoalPanel() = default;
};

} // namespace game
