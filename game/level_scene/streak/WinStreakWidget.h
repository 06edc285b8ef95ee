#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// A grill of the strip, which stands for one more level won in a row.
class WinStreakWidget : public RectComponent {
public:
    enum class State {
        // Still closed.
        Ahead,
        // The last open grill of the streak.
        Reached,
        Passed,
    };
    void Show(State state);
    // Opens the grill for a level that was just won.
    Task<> Open();

    void SetTint(const Color& tint);

private:
    void Burn();

    Skeleton& _grill = field("grill");
    Transform& _tick = field("tick");
    ParticleGraphic& _sparks = field("sparks");
};

} // namespace game
