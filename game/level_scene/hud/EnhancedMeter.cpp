/*
 * Shows the charge of the enhanced mode with a ring, sparks and the chef's spoon. Charge signals
 * add to _part and make the spoon swing; phase signals switch the full state on and off. Either
 * can raise _swing, so that a swing still waiting for its clip can tell that it is out of date.
 */
#include "level_scene/hud/EnhancedMeter.h"

#include "engine/animation/Skeleton.h"
#include "engine/container/SignalBus.h"
#include "engine/ui/Image.h"
#include "engine/ui/ParticleGraphic.h"
#include "specials/enhanced/EnhancedSignals.h"

#include <algorithm>
#include <utility>

namespace game {

REGISTER_COMPONENT(EnhancedMeter);

namespace {

// The spoon moves whatever else the chef does.
constexpr int track = 2;

// The spoon moves faster and further above so many points.
constexpr int fastAbove = 50;

// Afterwards the charge is in the special items.
bool IsFull(EnhancedPhase phase)
{
    return phase == EnhancedPhase::Full || phase == EnhancedPhase::Ready;
}

// The bounds belong to the lower step: 75 points give 4, 76 give 8, and 25 give none.
float SparksFor(int points)
{
    return points > 75 ? 8.0f : points > 50 ? 4.0f : points > 25 ? 2.0f : 0.0f;
}

} // namespace

void EnhancedMeter::Awake()
{
    _bus.Subscribe(this, &EnhancedMeter::OnCharged);
    _bus.Subscribe(this, &EnhancedMeter::OnPhaseChanged);
}

void EnhancedMeter::OnCharged(const EnhancedChargeSignal& signal)
{
    _part = std::min(_part + signal.Part, 1.0f);
    ShowRing();
    _flash.Emit(10);
    // Outside Filling the ring and the flash still answer, but spoon and sparks are left to
    // OnPhaseChanged().
    if (_phase != EnhancedPhase::Filling)
        return;
    Launch(SwingSpoon(signal.Points, ++_swing));
    _sparks.ChangeEffect().Rate = SparksFor(signal.Points);
    _sparks.Play();
}

Task<> EnhancedMeter::SwingSpoon(int points, int swing)
{
    co_await _chef.Play(points > fastAbove ? "spoon_charge_high" : "spoon_charge", {.Track = track});
    // A newer swing or the ready loop has taken over the track, so this one must not touch it.
    if (swing != _swing)
        co_return;
    if (points > fastAbove)
        _chef.Play("spoon_hurry", {.IsLooping = true, .Track = track});
    else
        _chef.PlayEmpty(0.3s, track);
}

// The full ring lights up again and again until the special items get the charge.
void EnhancedMeter::Glow()
{
    Sequence sequence;
    sequence.Append(_glow.FadeTo(0.3f, 0.3s));
    sequence.Append(_glow.FadeTo(0, 0.3s));
    sequence.AppendInterval(0.3s);
    _glowing = sequence.SetLoops(Endless);
}

void EnhancedMeter::ShowRing()
{
    Tween::Kill(&_ring);
    _ring.SetAlpha(1);
    _ring.FillTo(_part, 0.25s);
    _ring.FadeTo(0, 0.2s).SetDelay(0.36s);
}

void EnhancedMeter::OnPhaseChanged(const EnhancedPhaseChangedSignal& signal)
{
    const bool isFull = IsFull(signal.Phase);
    // exchange() stores the new phase and returns the old one. From Full to Ready both are full,
    // so the loops aren't started again.
    if (IsFull(std::exchange(_phase, signal.Phase)) != isFull) {
        ++_swing;
        if (isFull) {
            _chef.Play("spoon_ready", {.IsLooping = true, .Track = track});
            _sparks.ChangeEffect().Rate = 30;
            _sparks.Play();
            Glow();
        } else {
            // 0 points choose the calm swing, after which the track is emptied, so the ready loop
            // doesn't stay.
            Launch(SwingSpoon(0, _swing));
            _sparks.Stop();
        }
    }
    if (!isFull) {
        _part = 0;
        Tween::Kill(&_ring);
        _ring.FillTo(0, 0.1s, Ease::OutBack(1.2f));
        // Glow() repeats endlessly and would light up again after the reset, so it is killed
        // first.
        _glowing.Kill();
        _glow.SetAlpha(0);
    }
}

} // namespace game
