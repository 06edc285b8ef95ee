#pragma once

#include "engine/Hooks.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// Lets the canvas on its object, which lies in the world, cover the usual view of the board's camera: so it
// draws nearer and shakes with the board, and what flies between them needs no other places.
class WorldCanvasScaleHelper : public RectComponent, public Tickable {
public:
    void Awake() override { FitScreen(); }
    void Tick() override;

private:
    void FitScreen();

    Vec2 _screen{0, 0};
};

} // namespace game
