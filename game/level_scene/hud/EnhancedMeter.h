#pragma once

#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

struct EnhancedChargeSignal;
struct EnhancedPhaseChangedSignal;

// The charge of the enhanced mode: a ring around the chef that shows itself when it grows, and her spoon,
// which crackles more and more until she swings it.
class EnhancedMeter : public RectComponent {
private:
    void Awake() override;
    void OnCharged(const EnhancedChargeSignal& signal);
    void OnPhaseChanged(const EnhancedPhaseChangedSignal& signal);
    void ShowRing();

    SignalBus& _bus = inject;

    Image& _ring = field("ring");
    Skeleton& _chef = field("chef");
    ParticleGraphic& _sparks = field("sparks");
    ParticleGraphic& _flash = field("flash");

    float _part = 0;
    bool _isFull = false;
};

} // namespace game
