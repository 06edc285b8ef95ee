#pragma once

#include "engine/container/Hooks.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// Makes a canvas in the world as large as the usual view of the board's camera. So it zooms and shakes with
// the board, and things can fly between the two without converted positions.
class WorldCanvasScaleHelper : public RectComponent, public Tickable {
public:
    void Awake() override { FitScreen(); }
    void Tick() override;

private:
    void FitScreen();

    Vec2 _screen{0, 0};
};

} // namespace game
