#pragma once

namespace game {

enum class GoalKind {
    Collect,
    // Reached while RemainingMoveCount is 0. Asks for no items. Not in level files yet.
    Bonus,
    // Names an item without asking for any: never shown, always reached. Not in level files yet.
    Hidden,
};

// A number of items of one kind that the player has to collect. More may be collected than it asks for.
struct Goal {
    int ItemGoalId;
    int Amount;
    int CollectedAmount = 0;
    GoalKind Kind = GoalKind::Collect;
    // Only for GoalKind::Bonus.
    int RemainingMoveCount = 0;

    bool IsVisibleToUser() const { return Kind != GoalKind::Hidden; }
    bool IsCompleted() const
    {
        return Kind == GoalKind::Hidden ||
               (Kind == GoalKind::Bonus ? RemainingMoveCount == 0 : CollectedAmount >= Amount);
    }
};

} // namespace game
