#pragma once

#include "engine/tasks/Task.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/RectTransform.h"
#include "specials/enhanced/EnhancedSignals.h"

namespace game {

using namespace engine;

// The charge of the enhanced mode: a ring around the chef that shows itself when it grows, and her spoon,
// which crackles more and more until she swings it.
class EnhancedMeter : public RectComponent {
private:
    void Awake() override;
    void OnCharged(const EnhancedChargeSignal& signal);
    void OnPhaseChanged(const EnhancedPhaseChangedSignal& signal);
    void ShowRing();
    void Glow();
    Task<> SwingSpoon(int points, int swing);

    SignalBus& _bus = inject;

    Image& _ring = field("ring");
    // A full ring.
    Image& _glow = field("glow");
    Skeleton& _chef = field("chef");
    ParticleGraphic& _sparks = field("sparks");
    ParticleGraphic& _flash = field("flash");

    float _part = 0;
    EnhancedPhase _phase = EnhancedPhase::Filling;
    Tween _glowing;
    // Counts what the spoon does, so that a swing ends when something newer begins.
    int _swing = 0;
};

} // namespace game
