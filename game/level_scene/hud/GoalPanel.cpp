/*
 * Keeps one widget for each visible goal, passes collected items on to them and arranges them by
 * their number. A completed goal goes through PlayTick and then Remove, which destroys its widget
 * and lets the others move together. Both share _leaving, the count of goals on their way out.
 */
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

struct Layout {
    // Applied to each widget: fewer goals are drawn larger.
    float Scale;
    // Where each goal lies: 0 is the panel's middle, -1 and 1 are its edges.
    std::array<Vec2, 4> Places;
};

// For 1 to 4 goals.
constexpr std::array<Layout, 4> layouts{
    {
     {1.4f, {{{0, 0}}}},
     {1.2f, {{{-1, 0}, {1, 0}}}},
     {1.0f, {{{-1, 1}, {1, 1}, {0, -1}}}},
     {1.0f, {{{-1, 1}, {1, 1}, {-1, -1}, {1, -1}}}},
     }
};

} // namespace

void GoalPanel::Awake()
{
    _bus.Subscribe(this, &GoalPanel::OnItemCollected);
}

void GoalPanel::Show(const std::vector<Goal>& goals)
{
    for (const Goal& goal : goals) {
        // Such a goal gets no widget, so Find returns null for it, and its items and its tick are
        // passed over.
        if (!goal.IsVisibleToUser())
            continue;
        GoalWidget& widget = *_widgets.emplace_back(&_widget.Make<GoalWidget>(_container, &transform()));
        widget.Show(goal, _icons.Find(goal.ItemGoalId));
    }
    // The tweens are completed right after this, so the goals stand in their places from the start
    // instead of moving there.
    LayOut(0s);
    for (const GoalWidget* const widget : _widgets)
        Tween::Complete(&widget->transform());
}

GoalWidget* GoalPanel::Find(int goalId) const
{
    const auto found = std::ranges::find(_widgets, goalId, &GoalWidget::GoalId);
    return found != _widgets.end() ? *found : nullptr;
}

bool GoalPanel::IsTickPlaying() const
{
    return std::ranges::any_of(_widgets, &GoalWidget::IsTickPlaying);
}

void GoalPanel::OnItemCollected(const ItemCollectedSignal& signal)
{
    if (GoalWidget* const widget = Find(signal.GoalId))
        widget->Count(signal);
}

Task<> GoalPanel::PlayTick(int goalId, Vec2 from)
{
    GoalWidget* const widget = Find(goalId);
    if (widget == nullptr)
        co_return;
    // Counted before the wait, so that goals whose ticks overlap are known to each other and the
    // gaps close once.
    ++_leaving;
    co_await widget->PlayTick(from);
    // Launched and not awaited: the caller's task ends with the tick, while the widget disappears
    // on its own.
    Launch(Remove(*widget));
}

Task<> GoalPanel::Remove(GoalWidget& widget)
{
    _explosion.transform().SetPosition(widget.transform().Position());
    _explosion.Emit(14);
    widget.Disappear();
    // Longer than the 0.15 s that Disappear needs.
    co_await Delay(250ms);
    // The hit particles belong to the widget and would be cut off if it were destroyed while they
    // play.
    co_await Until([&widget] { return !widget.IsHitPlaying(); });
    widget.object().Destroy();
    std::erase(_widgets, &widget);

    // The remaining goals close the gaps once, when the last of the completed ones has left.
    if (--_leaving == 0)
        LayOut(0.25s);
}

void GoalPanel::LayOut(Seconds duration)
{
    // With no widgets the index below, size - 1, would wrap around to a huge number.
    if (_widgets.empty())
        return;
    // Three goals use the entry at index 2. More than four make at() throw.
    const Layout& layout = layouts.at(_widgets.size() - 1);
    for (std::size_t i = 0; i < _widgets.size(); ++i) {
        RectTransform& widget = _widgets[i]->Rectangle();
        // In a panel of 200 x 100 the place (-1, 1) becomes (-100, 50), counted from the middle.
        widget.AnchoredMoveTo(layout.Places[i] * Rectangle().Size() / 2.0f, duration, Ease::InOutSine);
        widget.ScaleTo(layout.Scale, duration, Ease::OutBack());
    }
}

} // namespace game
