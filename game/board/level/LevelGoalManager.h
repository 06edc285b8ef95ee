#pragma once

#include "board/data/Goal.h"
#include "engine/container/Inject.h"

#include <vector>

namespace game {

class MeritocracyData;

// Counts what the player has to collect.
class LevelGoalManager {
public:
    void Initialize(std::vector<Goal> goals);

    const std::vector<Goal>& Goals() const { return _goals; }
    bool HasGoal(int goalId) const { return Find(goalId) != nullptr; }
    bool IsCompleted(int goalId) const;
    // Negative if more items were collected than the goal asks for.
    int RemainingAmount(int goalId) const;
    bool HasWon() const;
    // Whether the last item has also arrived at the goal panel, so that no more have to fly there.
    bool IsVisuallyCompleted(int goalId) const;

    // Counts one item for its goal and pays its share of the money. All goals pay the same.
    void Collect(int goalId);
    // Call it when a counted item has arrived at the goal panel.
    void ItemArrived(int goalId);
    // False if the goal has been ticked off before.
    [[nodiscard]] bool TickOff(int goalId);

private:
    const Goal* Find(int goalId) const;

    MeritocracyData& _meritocracyData = inject;

    std::vector<Goal> _goals;
    // The ids of the goals that are complete on the goal panel, too.
    std::vector<int> _visuallyCompleted;
    std::vector<int> _tickedOff;
};

} // namespace game
