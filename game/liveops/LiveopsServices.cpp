/*
 * Declares the signals of live events on the scene's bus, then adds the manager and the event
 * controllers to its container. The events register with the manager one by one, and
 * LiveopsManager::All() returns them in the order of the lines here. A new event needs its own
 * line in BindLiveops to take part, and a new signal a place in the list given to Declare.
 */
#include "liveops/LiveopsServices.h"

#include "engine/container/Container.h"
#include "engine/container/SignalBus.h"
#include "liveops/LiveopsManager.h"
#include "liveops/LiveopsSignals.h"
#include "liveops/dice/DiceAndCookSignals.h"
#include "liveops/dice/DiceAndCookTileLiveopsController.h"
#include "liveops/jigsaw/IconicTastesSignals.h"
#include "liveops/jigsaw/IconicTastesTileLiveopsController.h"
#include "liveops/steps/StepEvents.h"

namespace game {

void BindLiveops(Container& scene)
{
    SignalBus& bus = scene.Signals();
    bus.Declare<AnalyticsLiveopsClaimSignal, AnalyticsLiveopsEnterSignal, AnalyticsLiveopsFinishSignal,
                AnalyticsLiveOpsPopupOpen, AnalyticsDiceAndCookOpenedSignal, AnalyticsDiceAndCookRollSignal,
                AnalyticsDiceAndCookInfoSignal, AnalyticsDiceAndCookBetChangedSignal,
                AnalyticsIconicTastesCompleteSignal, LiveopsActivatedSignal,
                LiveopsCompletePopupDismissedSignal, LiveopsDeactivatedSignal>();

    scene.Add<LiveopsManager>();
    // In the order in which they are shown.
    scene.Add<BirthdayCakeTileLiveopsController>();
    scene.Add<DiceAndCookTileLiveopsController>();
    scene.Add<RocketCollectTileLiveopsController>();
    scene.Add<HelibombCollectTileLiveopsController>();
    scene.Add<ElectroChefTileLiveopsController>();
    scene.Add<IconicTastesTileLiveopsController>();
}

} // namespace game
