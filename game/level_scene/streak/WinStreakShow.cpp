/*
 * Makes the grill for the streak from its template, lets it grow, open and shrink, and destroys
 * it. The task ends only after that, so a caller who awaits it goes on with a clear view.
 */
#include "level_scene/streak/WinStreakShow.h"

#include "engine/animation/Skeleton.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "engine/ui/ParticleGraphic.h"
#include "ui/audio/AudioManager.h"

namespace game {

REGISTER_COMPONENT(WinStreakShow);

Task<> WinStreakShow::Play(int streak)
{
    _audioManager.PlayOnce("sfx_win_streak");
    // Streak 1 takes the first template. at() throws for a streak without one, 0 included.
    auto& grill = _grills.at(static_cast<std::size_t>(streak - 1))->Make<Skeleton>(_container, &transform());
    grill.transform().SetLocalScale(0.0f);
    co_await grill.transform().ScaleTo(1, 0.3s, Ease::OutBack());
    _sparks.Play();
    co_await grill.Play("opens");
    grill.Play("open", {.Mix = 0s});
    co_await grill.transform().ScaleTo(0, 0.25s, Ease::InBack()).SetDelay(0.25s);
    grill.object().Destroy();
}

} // namespace game
