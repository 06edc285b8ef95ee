#pragma once

#include "engine/Listeners.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// Where the player reaches into the bag. Whoever hears of the press can give the finger something to drag.
class IconicTastesBagButton : public RectComponent, public IPotentialDrag, public IDrag {
public:
    Listeners<PointerEvent&> Pressed;

    void OnPotentialDrag(PointerEvent& event) override { Pressed.Tell(event); }
    // Only what can be dragged is told of the press.
    void OnDrag(PointerEvent&) override {}
};

} // namespace game
