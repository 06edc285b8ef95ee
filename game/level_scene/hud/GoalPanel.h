#pragma once

#include "board/data/Goal.h"
#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

#include <vector>

namespace game {

using namespace engine;

class GoalIcons;
class GoalWidget;
struct ItemCollectedSignal;

// The level's goals. Completed goals disappear, and the others take their room.
class GoalPanel : public RectComponent {
public:
    void Show(const std::vector<Goal>& goals);

    // Null if the panel doesn't show the goal, or no longer does.
    GoalWidget* Find(int goalId) const;
    bool IsEmpty() const { return _widgets.empty(); }
    // Whether a tick is on its way to a completed goal.
    bool IsTickPlaying() const;

    // See IGoalPanel. The goal disappears afterwards.
    Task<> PlayTick(int goalId, Vec2 from);

private:
    void Awake() override;
    void OnItemCollected(const ItemCollectedSignal& signal);
    Task<> Remove(GoalWidget& widget);
    void LayOut(Seconds duration);

    Container& _container = inject;
    SignalBus& _bus = inject;

    const Template& _widget = field("widget");
    const GoalIcons& _icons = field("icons");
    // Played where a goal disappears.
    ParticleGraphic& _explosion = field("explosion");

    std::vector<GoalWidget*> _widgets;
    int _leaving = 0;
};

} // namespace game
