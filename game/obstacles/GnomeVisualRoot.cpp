/*
 * Answers a landing with a lean to -5, 5 and back to 0 degrees, 0.6 seconds in all.
 */
#include "obstacles/GnomeVisualRoot.h"

namespace game {

REGISTER_COMPONENT(GnomeVisualRoot, VisualRoot);

void GnomeVisualRoot::PlayOnDropFinishedSquish(Vec2)
{
    // An earlier rocking would turn the same transform.
    KillAll();
    const auto lean = [this](float degrees, Seconds duration) {
        return transform().LocalRotateTo({0, 0, degrees}, duration, Ease::InOutSine);
    };
    Sequence rocking;
    rocking.Append(lean(-5, 0.15s)).Append(lean(5, 0.3s)).Append(lean(0, 0.15s));
}

} // namespace game
