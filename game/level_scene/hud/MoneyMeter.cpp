/*
 * Displays one chain from its first long step to the payout. Show() is called with each new state
 * and advances the counter, bar, pot and fire according to the step. At the end Empty() has to run
 * before PayTo(), which moves either the pot or the bare money to the target, depending on whether
 * the pot has appeared.
 */
#include "level_scene/hud/MoneyMeter.h"

#include "engine/animation/Skeleton.h"
#include "engine/scene/Object.h"
#include "engine/text/Label.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ParticleGraphic.h"
#include "level_scene/hud/NumberCounter.h"
#include "ui/kit/Punch.h"
#include "ui/widgets/ProgressBar.h"

#include <algorithm>
#include <fmt/format.h>

namespace game {

REGISTER_COMPONENT(MoneyMeter);

void MoneyMeter::Awake()
{
    // The panel's total recedes first.
    constexpr Seconds delay = 0.15s, duration = 0.15s;
    // Invisible during the delay, then it starts from half alpha.
    _all.SetAlpha(0);
    _all.FadeTo(1, duration).SetDelay(delay).OnStart([this] { _all.SetAlpha(0.5f); });
    transform().SetLocalScale(0.8f);
    transform().ScaleTo(1, duration, Ease::OutBack()).SetDelay(delay);
}

void MoneyMeter::Show(int step, int money)
{
    _moneyText.SetText(fmt::format("+{}", money));
    _potText.SetText(_moneyText.Text());
    // The money may change within a step, so the texts are set before this return, but the
    // animations belong to a new step.
    if (step == _step)
        return;
    // Has to be set before FillPot(), which reads it.
    _step = step;
    _counter.Show(step);
    Punch(_counter.transform(), 0.2f, 0.1s);
    if (step >= PotStep)
        FillPot();

    // The bar is never empty: it begins with this part.
    constexpr float least = 45.0f / 306;
    constexpr auto steps = static_cast<float>(FireStep - FirstStep);
    // Maps FirstStep to about 0.147 and FireStep to 1, in equal parts between.
    _bar.FillTo(least + (1 - least) * static_cast<float>(step - FirstStep) / steps, 0.1s);
    if (step >= FireStep && !_fire.IsActive())
        Launch(CatchFire());
}

// Track 1 carries the pot's movement and the default track its filling, so a new level of coins
// doesn't interrupt a hop.
void MoneyMeter::FillPot()
{
    if (!_pot.object().IsActive()) {
        _pot.object().SetActive(true);
        _money.ScaleTo(0, 0.2s);
        _potDrawing.Play("moves_in", {.Track = 1}).OnComplete([this] {
            _potDrawing.Play("hops", {.Track = 1});
        });
    } else {
        _potDrawing.Play("hops", {.Track = 1});
    }
    // The pot is full when the bar is.
    constexpr int fullest = 5;
    // Integer division rounds down, so "step_5" is reached only at FireStep, and min() keeps
    // longer chains there. If the two limits were 8 apart, 3 steps past PotStep would give 3 * 4 /
    // 8 = 1, hence "step_2".
    const int filled = (std::min(_step, FireStep) - PotStep) * (fullest - 1) / (FireStep - PotStep);
    _potDrawing.Play(fmt::format("step_{}", 1 + filled));
    _coins.Emit(1);
}

Task<> MoneyMeter::CatchFire()
{
    co_await Tween::Pause(0.1s);
    _fire.SetActive(true);
}

void MoneyMeter::LeaveMoneyAlone()
{
    _body.transform().ScaleTo(0.8f, FadeDuration);
    _body.FadeTo(0.5f, FadeDuration).OnComplete([this] { _body.SetAlpha(0); });
}

Task<> MoneyMeter::Empty()
{
    // The bar of a burning meter stays full.
    if (_step < FireStep)
        co_await _bar.FillTo(0, 0.15s);
    _fire.SetActive(false);
}

Task<> MoneyMeter::PayTo(const Transform& target)
{
    // Stops a scaling of the money that FillPot() may have begun.
    Tween::Kill(&_money);
    LeaveMoneyAlone();
    if (_pot.object().IsActive()) {
        _pot.MoveTo(target.Position(), 0.36s, Ease::InQuad).SetDelay(0.14s);
        // The end of this clip ends the payment, not that of the pot's movement, which takes 0.5 s
        // with its delay.
        co_await _potDrawing.Play("flies", {.Track = 1});
        co_return;
    }

    // The money swings back before it flies off.
    const float side = target.Position().x < _money.Position().x ? 50.0f : -50.0f;
    _money.ScaleTo(Vec3(1.1f, 0.95f, 1), 0.13125s, Ease::OutCubic);
    co_await _money.LocalMoveXTo(_money.LocalPosition().x + side, 0.13125s, Ease::OutCubic);
    _money.ScaleTo(Vec3(1.1f, 0.9f, 1), 0.1125s, Ease::Linear);
    co_await _money.MoveTo(target.Position(), 0.225s, Ease::InExpo);
}

} // namespace game
