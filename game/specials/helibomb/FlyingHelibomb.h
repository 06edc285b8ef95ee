#pragma once

#include "board/effects/Effect.h"
#include "engine/scene/Transform.h"

namespace game {

// How a helibomb in flight looks: it grows as it rises, leans into its bends and leaves its shadow below.
class FlyingHelibomb : public Effect {
public:
    // The height is 0 on the board and 1 at its highest.
    void Show(Vec2 position, float height);

protected:
    void Reset() override;

private:
    Transform& _body = field("body");
    Transform& _shadow = field("shadow");
    // Relative to the body, when that is at its highest. On the board it lies right below.
    Vec2 _shadowDistance = field("shadowDistance", Vec2(0.35f, -0.6f));
    float _highestScale = field("highestScale", 1.9f);

    Vec2 _lastPosition{0, 0};
};

} // namespace game
