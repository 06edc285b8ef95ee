#pragma once

#include "engine/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// A grill of the strip, which stands for one more level won in a row.
class WinStreakWidget : public RectComponent {
public:
    enum class State {
        // Still closed.
        Ahead,
        // It burns: so far the player has come.
        Reached,
        Passed,
    };
    void Show(State state);
    // The player has just come so far. Done when all lies on the grill.
    Task<> Open();

    void SetTint(const Color& tint);

private:
    void Burn();

    Skeleton& _grill = field("grill");
    Transform& _tick = field("tick");
    ParticleGraphic& _sparks = field("sparks");
};

} // namespace game
