#pragma once

#include "ui/effects/UIEffectBase.h"

namespace game {

// A banknote that bursts out with others, drifts down like paper and is drawn to its counter.
class UIMoneyEffect : public UIEffectBase {
public:
    struct Flight {
        Seconds StartDelay{0};
        Vec3 Start{0};
        // Offset of the throw, in units of the canvas. Higher notes are nearer to the player.
        Vec2 Offset{0};
        Vec3 Destination{0};
    };
    // Ends when it arrives.
    Tween Play(const Flight& flight);

private:
    void Appear();

    Transform& _note = field("note");
};

} // namespace game
