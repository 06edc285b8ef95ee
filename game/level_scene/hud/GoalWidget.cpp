/*
 * Shows one goal and plays its completion. Count lowers the number when an item arrives, and
 * PlayTick flies the tick in and then waits for Count to reach zero. Disappear comes last and only
 * starts the fade, so the owner has to wait before it destroys the widget.
 */
#include "level_scene/hud/GoalWidget.h"

#include "engine/Frame.h"
#include "engine/Time.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "ui/audio/AudioManager.h"
#include "ui/kit/Punch.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace game {

REGISTER_COMPONENT(GoalWidget);

void GoalWidget::Show(const Goal& goal, const Sprite* icon)
{
    _goalId = goal.ItemGoalId;
    _remaining = goal.Amount;
    _icon.SetSprite(icon);
    _count.SetText(std::to_string(_remaining));
}

void GoalWidget::Count(const ItemCollectedSignal& item)
{
    --_remaining;
    _count.SetText(std::to_string(_remaining));
    // A completed goal hides its number even while items are on their way and _remaining is still
    // above 0.
    _count.object().SetActive(_remaining > 0 && !item.IsCompleted);
    Punch(_count.transform(), 0.2f);
    if (item.goalHit == GoalHit::Played) {
        _hit.Emit(8);
        Punch(_icon.transform(), 0.25f);
    }
}

Task<> GoalWidget::PlayTick(Vec2 from)
{
    const Vec2 target(transform().Position());
    // The active tick is also what IsTickPlaying reports, from here to the end of the wait for the
    // last item.
    _tick.object().SetActive(true);
    _tick.SetPosition(Vec3(from, 0));
    _tick.SetLocalScale(0);
    _audioManager.PlayLoop("sfx_goal_complete_tick_flying", this);
    _tick.ScaleTo(1.2f, 0.2s, Ease::OutCubic);
    co_await _tick.MoveYTo(from.y + 0.5f, 0.35s);

    // A distance of 4 gives 1 s: the tick grows for 0.5 s, shrinks for 0.1 s and moves for the
    // same 0.6 s. From a distance of 5.2 on the time stays at 1.3 s.
    const Seconds way(std::min(glm::distance(from, target) * 0.25f, 1.3f));
    _tick.ScaleTo(1.5f, way * 0.5f, Ease::InSine).Then(_tick.ScaleTo(0.8f, way * 0.1f, Ease::InSine));
    co_await _tick.MoveTo(Vec3(target, 0), way * 0.6f, Ease::InQuart);
    // Needs the same name and owner as PlayLoop, so that it ends this widget's sound.
    _audioManager.StopLoop("sfx_goal_complete_tick_flying", this);
    _audioManager.PlayOnce("sfx_goal_complete_tick_hit");

    // Keeps the goal until its last item has arrived. The time limit lets the level end despite a fault.
    const Seconds latest = Time::Now() + 2s;
    co_await Until([this, latest] { return _remaining <= 0 || Time::Now() > latest; });
    _tick.object().SetActive(false);
}

void GoalWidget::Disappear()
{
    // The number goes at once, while the picture grows and fades.
    _count.object().SetActive(false);
    transform().ScaleTo(1.5f, 0.15s);
    _icon.FadeTo(0, 0.15s);
}

bool GoalWidget::IsTickPlaying() const
{
    return _tick.object().IsActive();
}

bool GoalWidget::IsHitPlaying() const
{
    return _hit.IsPlaying();
}

} // namespace game
