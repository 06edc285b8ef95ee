/*
 * Shows one grill either at once in a given state, through Show(), or with the animation of its
 * opening, through Open(). Both reach the same burning look through Burn().
 */
#include "level_scene/streak/WinStreakWidget.h"

#include "engine/animation/Skeleton.h"
#include "engine/scene/Object.h"
#include "engine/ui/ParticleGraphic.h"

namespace game {

REGISTER_COMPONENT(WinStreakWidget);

void WinStreakWidget::Show(State state)
{
    // The loop on track 1 would otherwise go on over a closed grill.
    _grill.ClearTracks();
    if (state == State::Ahead)
        _grill.Play("closed", {.Mix = 0s});
    else
        Burn();
    _tick.object().SetActive(state == State::Passed);
    // Open() may have left the tick at a smaller scale.
    _tick.SetLocalScale(1);
    if (state == State::Reached)
        _sparks.Play();
    else
        _sparks.Clear();
}

void WinStreakWidget::Burn()
{
    _grill.Play("open", {.Mix = 0s});
    _grill.Play("lives", {.IsLooping = true, .Track = 1});
}

Task<> WinStreakWidget::Open()
{
    _sparks.Play();
    co_await _grill.Play("opens", {.Mix = 0s});
    Burn();
    _tick.object().SetActive(true);
    _tick.SetLocalScale(0.0f);
    // Isn't awaited: Open() ends while the tick still grows.
    _tick.ScaleTo(1, 0.5s, Ease::OutBack());
}

void WinStreakWidget::SetTint(const Color& tint)
{
    _grill.SetTint(tint);
}

} // namespace game
