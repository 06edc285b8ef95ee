#pragma once

#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

struct ShowSlidingTextSignal;

// Shows a short message where something can't be done. The message rises and fades; the next one replaces it.
// Each screen has one SlidingText, which covers the screen.
class SlidingText : public RectComponent {
private:
    void Awake() override;
    void OnShow(const ShowSlidingTextSignal& signal);

    // Where the text goes in this rectangle for a position in the world.
    Vec2 PlaceOf(const Vec3& position) const;

    SignalBus& _bus = inject;

    Label& _label = field("label");
};

} // namespace game
