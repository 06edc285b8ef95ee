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

// Above all else that the chef does.
constexpr int track = 2;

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
    if (_isFull)
        return;
    _chef.Play("spoon_charge", {.Track = track});
    _sparks.ChangeEffect().Rate = SparksFor(signal.Points);
    _sparks.Play();
}

void EnhancedMeter::ShowRing()
{
    Tween::Kill(&_ring);
    _ring.SetAlpha(1);
    _ring.FillTo(_part, 0.25s);
    _ring.FadeTo(0, 0.2s).SetDelay(0.6s);
}

void EnhancedMeter::OnPhaseChanged(const EnhancedPhaseChangedSignal& signal)
{
    const bool isFull = signal.Phase != EnhancedPhase::Filling;
    if (std::exchange(_isFull, isFull) != isFull) {
        if (isFull) {
            _chef.Play("spoon_ready", {.IsLooping = true, .Track = track});
            _sparks.ChangeEffect().Rate = 30;
            _sparks.Play();
        } else {
            _chef.PlayEmpty(0.3s, track);
            _sparks.Stop();
        }
    }
    // The charge has gone into the special items.
    if (signal.Phase == EnhancedPhase::Zapping || !isFull) {
        _part = 0;
        Tween::Kill(&_ring);
        _ring.SetFillAmount(0);
    }
}

} // namespace game
