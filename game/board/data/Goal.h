#pragma once

namespace game {

// A number of items of one kind that the player has to collect. More may be collected than it asks for.
struct Goal {
    int ItemGoalId;
    int Amount;
    int CollectedAmount = 0;

    bool IsCompleted() const { return CollectedAmount >= Amount; }
};

} // namespace game
