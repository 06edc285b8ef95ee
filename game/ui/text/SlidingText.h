#pragma once

#include "engine/ui/RectTransform.h"

namespace game {

using namespace engine;

struct ShowSlidingTextSignal;

// Shows short messages where something can't be done: one rises from its place and fades. The next takes its
// place. Each screen has one, which covers the screen.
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
