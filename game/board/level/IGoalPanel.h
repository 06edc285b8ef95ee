#pragma once

#include "engine/Types.h"
#include "engine/tasks/Task.h"

namespace game {

using namespace engine;

// The level's goals on the screen, to which collected items fly.
class IGoalPanel {
public:
    virtual Vec3 GetCollectPosition(int goalId) const = 0;
    // Lets a tick fly to a completed goal, from the place of its last item on the board. Ends when the tick
    // has arrived.
    virtual Task<> PlayGoalCompletedTickAnimation(int goalId, Vec2 from) = 0;

protected:
    ~IGoalPanel() = default;
};

} // namespace game
