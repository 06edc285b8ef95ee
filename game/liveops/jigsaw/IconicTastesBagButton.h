#pragma once

#include "engine/container/Listeners.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

// The button from which the player drags pieces out of the bag. Listeners of Pressed can give the finger a
// piece to drag.
class IconicTastesBagButton : public RectComponent, public IPotentialDrag, public IDrag {
public:
    Listeners<PointerEvent&> Pressed;

    void OnPotentialDrag(PointerEvent& event) override { Pressed.Tell(event); }
    // Empty, but needed: only components with IDrag get OnPotentialDrag().
    void OnDrag(PointerEvent&) override {}
};

} // namespace game
