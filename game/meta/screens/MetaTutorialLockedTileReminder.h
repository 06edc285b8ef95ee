#pragma once

#include "engine/Types.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

namespace game {

using namespace engine;

class AttentionManager;
class DeferCallService;
class LockedTileView;
class MapCameraController;
class MapInputSystem;
class MapTileViewManager;
class PointingHand;
class PopupManager;

// In his first city the player may not see that he has the money for a tile. A hand points to one while he
// does nothing.
class MetaTutorialLockedTileReminder {
public:
    void Set();
    // Restarts the wait for the next reminder. Does nothing before Set() and after Disable().
    void Reset();
    void Disable();

private:
    Task<> PlayHandAnimation();
    bool IsPlayerIdle() const;
    // A random tile that the player can pay for and see. Null if there is none.
    const LockedTileView* FindTile() const;
    Vec3 PlaceOf(const LockedTileView& tile) const;

    AttentionManager& _attentionManager = inject;
    Container& _container = inject;
    DeferCallService& _deferCallService = inject;
    MapCameraController& _mapCamera = inject;
    MapInputSystem& _mapInput = inject;
    MapTileViewManager& _tileViews = inject;
    PopupManager& _popupManager = inject;

    int _call = -1;
    // Made when it is first needed.
    PointingHand* _hand = nullptr;
};

} // namespace game
