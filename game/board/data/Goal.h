#pragma once

namespace game {

enum class GoalKind {
    Collect,
    // To keep no more than so many moves. It asks for no items.
    Bonus,
    // It only names an item of the level: nobody sees it, and it is always reached.
    Hidden,
};

// A number of items of one kind that the player has to collect. More may be collected than it asks for.
struct Goal {
    int ItemGoalId;
    int Amount;
    int CollectedAmount = 0;
    GoalKind Kind = GoalKind::Collect;
    // Of a bonus goal: how many are still too many.
    int RemainingMoveCount = 0;

    bool IsVisibleToUser() const { return Kind != GoalKind::Hidden; }
    bool IsCompleted() const
    {
        return Kind == GoalKind::Hidden ||
               (Kind == GoalKind::Bonus ? RemainingMoveCount == 0 : CollectedAmount >= Amount);
    }
};

} // namespace game
