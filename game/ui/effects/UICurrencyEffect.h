#pragma once

#include "ui/effects/UIEffectBase.h"

namespace game {

// How a burst scatters before it flies on.
enum class CurrencyEffectDistributionType { Default, Left, Right, Center, Bottom };

// A coin, star or flash that bursts out of a reward with others, hovers and darts to its counter. All of a
// burst arrive together.
class UICurrencyEffect : public UIEffectBase {
public:
    struct Flight {
        // The place in its burst, from 0. Effects that scatter to both sides go right and left in turn.
        int Order = 0;
        Seconds StartDelay{0};
        Vec3 Start{0};
        Vec3 Destination{0};
        CurrencyEffectDistributionType Distribution = CurrencyEffectDistributionType::Default;
        // How far the effect first rises out of a button, in units of the canvas.
        Vec2 Rise{0};
    };
    // Ends when it arrives.
    Tween Play(const Flight& flight);

private:
    void Land();

    // A single particle, which can turn over like a tossed coin.
    ParticleGraphic& _icon = field("icon");
};

} // namespace game
