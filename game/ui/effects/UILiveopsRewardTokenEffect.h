#pragma once

#include "ui/effects/UIEffectBase.h"

namespace game {

// A live event's token on its way to the event: it gathers with others, bobs there for a moment and darts on.
class UILiveopsRewardTokenEffect : public UIEffectBase {
public:
    static constexpr Seconds GatheringTime = 0.55s, DartingTime = 0.2s;

    struct Flight {
        const Sprite* Icon = nullptr;
        Seconds StartDelay{0};
        Vec3 Start{0};
        Vec3 GatheringPoint{0};
        Seconds Rest{0};
        Vec3 Destination{0};
    };
    // Ends when it arrives.
    Tween Play(const Flight& flight);

private:
    void Reset() override { Land(); }

    void Appear();
    // Lets the token move up and down until it lands.
    void Bob();
    void Land();

    Image& _icon = field("icon");
};

} // namespace game
