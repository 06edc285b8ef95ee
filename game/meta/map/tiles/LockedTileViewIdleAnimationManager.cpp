/*
 * Runs a repeating 5-second call that makes affordable prices hop, and lets others postpone or
 * stop it.
 */
#include "meta/map/tiles/LockedTileViewIdleAnimationManager.h"

#include "app/time/DeferCallService.h"
#include "meta/map/tiles/LockedTileView.h"
#include "meta/map/tiles/MapTileViewManager.h"

namespace game {

void LockedTileViewIdleAnimationManager::Set()
{
    _call = _deferCallService.RepeatedDeferCall(this, 5s, [this] { PlayIdleAnimations(); });
}

void LockedTileViewIdleAnimationManager::Reset()
{
    // -1 means that Set has never run. When the old call can't be reset, as after Disable, a new
    // one is started in its place.
    if (_call != -1 && !_deferCallService.ResetDeferredRepeatedCall(_call))
        Set();
}

void LockedTileViewIdleAnimationManager::Disable()
{
    _deferCallService.CancelCall(_call);
}

void LockedTileViewIdleAnimationManager::PlayIdleAnimations()
{
    // Other kinds of views are skipped by the cast.
    for (TileView* const view : _tileViews.TileViews())
        if (auto* const price = dynamic_cast<LockedTileView*>(view); price != nullptr && price->CanUnlock())
            price->PlayIdleAnimation();
}

} // namespace game
