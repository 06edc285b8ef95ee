#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

class GoalPanel;
class MoneyPanel;
class MoveCountWidget;
class WinStreakShow;

// The panels around the board of one level.
class LevelPanels : public RectComponent {
public:
    // Puts the panels outside the screen, until Enter() is called.
    void WaitOutside();
    Task<> Enter();

    GoalPanel& Goals = field("goals");
    MoneyPanel& Money = field("money");
    MoveCountWidget& Moves = field("moves");
    WinStreakShow& WinStreak = field("winStreak");
    Transform& Chef = field("chef");
    // Target of charges for the enhanced mode.
    Transform& ChargePoint = field("chargePoint");

private:
    RectTransform& _top = field("top");
    RectTransform& _bottom = field("bottom");
};

} // namespace game
