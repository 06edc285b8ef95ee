#pragma once

#include "engine/container/Inject.h"

namespace game {

using namespace engine;

class DeferCallService;
class MapTileViewManager;

// Lets the prices that the player can pay hop while nothing else happens.
class LockedTileViewIdleAnimationManager {
public:
    void Set();
    // Restarts the wait for the next hop. Does nothing before Set().
    void Reset();
    // Ends the hops until the next Reset().
    void Disable();

private:
    void PlayIdleAnimations();

    DeferCallService& _deferCallService = inject;
    MapTileViewManager& _tileViews = inject;

    int _call = -1;
};

} // namespace game
