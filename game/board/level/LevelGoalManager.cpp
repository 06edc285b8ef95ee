#include "board/level/LevelGoalManager.h"

#include "board/items/MeritocracyData.h"

#include <algorithm>

namespace game {

const Goal* LevelGoalManager::Find(int goalId) const
{
    const auto found = std::ranges::find(_goals, goalId, &Goal::ItemGoalId);
    return found != _goals.end() ? &*found : nullptr;
}

bool LevelGoalManager::IsCompleted(int goalId) const
{
    const Goal* const goal = Find(goalId);
    return goal != nullptr && goal->IsCompleted();
}

int LevelGoalManager::RemainingAmount(int goalId) const
{
    const Goal* const goal = Find(goalId);
    return goal != nullptr ? goal->Amount - goal->CollectedAmount : 0;
}

bool LevelGoalManager::HasWon() const
{
    return std::ranges::all_of(_goals, &Goal::IsCompleted);
}

void LevelGoalManager::Collect(int goalId)
{
    const float share = _meritocracyData.CurrentTotalGoalPoints() / static_cast<float>(_goals.size());
    for (Goal& goal : _goals)
        if (goal.ItemGoalId == goalId) {
            ++goal.CollectedAmount;
            _meritocracyData.GiveGoalPoint(share / static_cast<float>(goal.Amount));
        }
}

} // namespace game
