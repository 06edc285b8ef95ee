#pragma once

#include "engine/Types.h"

namespace game {

using namespace engine;

// The place on the screen where collected items fly.
class IGoalPanel {
public:
    virtual Vec3 GetCollectPosition(int goalId) const = 0;
    // Nothing more has to fly there, though what is on its way may not be counted yet.
    virtual bool IsGoalVisuallyCompleted(int goalId) const = 0;

protected:
    ~IGoalPanel() = default;
};

} // namespace game
