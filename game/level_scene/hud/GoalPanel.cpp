#include "level_scene/hud/GoalPanel.h"

#include "board/level/LevelSignals.h"
#include "engine/Frame.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Template.h"
#include "engine/ui/ParticleGraphic.h"
#include "level_scene/hud/GoalWidget.h"
#include "ui/kit/GoalIcons.h"

#include <algorithm>
#include <array>

namespace game {

REGISTER_COMPONENT(GoalPanel);

namespace {

// The size of each widget in a row of 1 to 4 goals.
constexpr std::array scales{1.45f, 1.45f, 1.36f, 1.1f};

} // namespace

void GoalPanel::Awake()
{
    _bus.Subscribe(this, &GoalPanel::OnItemCollected);
    _bus.Subscribe(this, &GoalPanel::OnGoalCompleted);
}

void GoalPanel::Show(const std::vector<Goal>& goals)
{
    for (const Goal& goal : goals) {
        if (!goal.IsVisibleToUser())
            continue;
        GoalWidget& widget = *_widgets.emplace_back(&_widget.Make<GoalWidget>(_container, &transform()));
        widget.Show(goal, _icons.Find(goal.ItemGoalId));
    }
    LayOut(0s);
    for (const GoalWidget* const widget : _widgets)
        Tween::Complete(&widget->transform());
}

GoalWidget* GoalPanel::Find(int goalId) const
{
    const auto found = std::ranges::find(_widgets, goalId, &GoalWidget::GoalId);
    return found != _widgets.end() ? *found : nullptr;
}

void GoalPanel::OnItemCollected(const ItemCollectedSignal& signal)
{
    if (GoalWidget* const widget = Find(signal.GoalId))
        widget->Count(signal.goalHit);
}

void GoalPanel::OnGoalCompleted(const GoalCompletedSignal& signal)
{
    if (GoalWidget* const widget = Find(signal.GoalId))
        Launch(Finish(*widget, signal.Position));
}

Task<> GoalPanel::Finish(GoalWidget& widget, Vec2 from)
{
    ++_leaving;
    co_await widget.PlayTick(from);
    _explosion.transform().SetPosition(widget.transform().Position());
    _explosion.Emit(14);
    widget.Disappear();
    co_await Delay(250ms);
    co_await Until([&widget] { return !widget.IsHitPlaying(); });
    widget.object().Destroy();
    std::erase(_widgets, &widget);

    // The remaining goals close the gaps once, when the last of the completed ones has left.
    if (--_leaving == 0)
        LayOut(0.25s);
}

void GoalPanel::LayOut(Seconds duration)
{
    if (_widgets.empty())
        return;
    const auto count = static_cast<float>(_widgets.size());
    const float scale = scales.at(_widgets.size() - 1);
    for (std::size_t i = 0; i < _widgets.size(); ++i) {
        const float x = ((static_cast<float>(i) + 0.5f) / count - 0.5f) * Rectangle().Size().x;
        RectTransform& widget = _widgets[i]->Rectangle();
        widget.AnchoredMoveTo(Vec2(x, 0), duration, Ease::InOutSine);
        widget.ScaleTo(scale, duration, Ease::OutBack());
    }
}

} // namespace game
