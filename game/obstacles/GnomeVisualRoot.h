#pragma once

#include "board/items/VisualRoot.h"

namespace game {

// A gnome is stiff: it rocks when it lands, whatever its speed.
class GnomeVisualRoot : public VisualRoot {
public:
    void PlayOnDropStartedSquish() override {}
    void PlayOnDropFinishedSquish(Vec2 contactVelocity) override;
};

} // namespace game
