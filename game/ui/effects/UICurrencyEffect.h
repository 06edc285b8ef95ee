#pragma once

#include "ui/effects/UIEffectBase.h"

namespace game {

// How a burst scatters before it flies on.
enum class CurrencyEffectDistributionType { Default, Left, Right, Center, Bottom };

// One of many coins, stars or flashes that burst out of a reward, hover and dart to their counter, where all
// of a burst arrive together.
class UICurrencyEffect : public UIEffectBase {
public:
    struct Flight {
        // In its burst: they leave to both sides in turn.
        int Order = 0;
        Seconds StartDelay{0};
        Vec3 Start{0};
        Vec3 Destination{0};
        CurrencyEffectDistributionType Distribution = CurrencyEffectDistributionType::Default;
        // For those that burst out of a button: how far they rise first, in units of the canvas.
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
