#include "obstacles/Box.h"

#include "engine/Random.h"
#include "engine/container/SignalBus.h"
#include "specials/helibomb/HelibombTargetManager.h"

namespace game {

REGISTER_COMPONENT(Box, Item);

void Box::OnHit(const GridIndex& hitGridIndex, const PopSource& popSource)
{
    Obstacle::OnHit(hitGridIndex, popSource);
    if (CurrentHealth() > 0)
        _look.Play(SideRandom::Range(0, 2) == 0 ? "shake_left" : "shake_right", *this);
    // The next hit breaks the box, so a helibomb with a lesser target may turn to it.
    if (CurrentHealth() == 1)
        _bus.Fire(ItemGainedHelibombValueSignal{.GainingItem = *this});
}

} // namespace game
