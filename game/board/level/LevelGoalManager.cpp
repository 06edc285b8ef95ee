/*
 * Tracks for each goal how many items were counted and, separately, which goals look complete on
 * the panel, because items may still be flying there after Collect has counted them. Lookups go by
 * ItemGoalId; an unknown id counts as not completed, with nothing remaining.
 */
#include "board/level/LevelGoalManager.h"

#include "board/level/MeritocracyData.h"

#include <algorithm>
#include <utility>

namespace game {

void LevelGoalManager::Initialize(std::vector<Goal> goals)
{
    _goals = std::move(goals);
    _visuallyCompleted.clear();
    _tickedOff.clear();
}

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
    // True for an empty list of goals as well.
    return std::ranges::all_of(_goals, &Goal::IsCompleted);
}

bool LevelGoalManager::IsVisuallyCompleted(int goalId) const
{
    // The panel doesn't show hidden goals.
    const Goal* const goal = Find(goalId);
    return (goal != nullptr && !goal->IsVisibleToUser()) ||
           std::ranges::count(_visuallyCompleted, goalId) > 0;
}

void LevelGoalManager::ItemArrived(int goalId)
{
    // An arrival before the count is full changes nothing. The second check keeps hidden goals and
    // repeated ids out of the list.
    if (IsCompleted(goalId) && !IsVisuallyCompleted(goalId))
        _visuallyCompleted.push_back(goalId);
}

bool LevelGoalManager::TickOff(int goalId)
{
    if (std::ranges::count(_tickedOff, goalId) > 0)
        return false;
    _tickedOff.push_back(goalId);
    return true;
}

void LevelGoalManager::Collect(int goalId)
{
    // With 1000 points and 4 goals, each goal is worth 250, so a goal of 10 items pays 25 for
    // each.
    const float share = _meritocracyData.CurrentTotalGoalPoints() / static_cast<float>(_goals.size());
    for (Goal& goal : _goals)
        if (goal.ItemGoalId == goalId) {
            ++goal.CollectedAmount;
            _meritocracyData.GiveGoalPoint(share / static_cast<float>(goal.Amount));
        }
}

} // namespace game
