#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// The button of a bet: "X2".
class PreLevelBetRibbonWidget : public RectComponent {
public:
    Button& GetButton() const { return _button; }

    enum class State { Locked, Waiting, Chosen };
    void Show(State state);
    // The ribbon looks locked until the lock has gone.
    Task<> Unlock();

    // Draws the ribbon over everything else on the screen, as long as a lesson is about it.
    void SetLifted(bool isLifted);

private:
    Task<> Shine();

    Button& _button = field("button");
    Canvas& _canvas = field("canvas");
    Image& _face = field("face");
    Object& _text = field("text");
    Object& _lock = field("lock");
    ParticleGraphic& _unlockEffect = field("unlockEffect");
    ParticleGraphic& _shineEffect = field("shineEffect");
    Sprite& _waitingFace = field("waitingFace");
    Sprite& _chosenFace = field("chosenFace");
    Vec2 _waitingSize = field("waitingSize", Vec2(270, 136));
    Vec2 _chosenSize = field("chosenSize", Vec2(340, 164));

    State _state = State::Locked;
};

} // namespace game
