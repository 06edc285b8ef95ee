#include "online/analytics/AnalyticsServices.h"

#include "app/time/BuildData.h"
#include "app/util/FPSChecker.h"
#include "board/level/LevelReports.h"
#include "engine/Container.h"
#include "engine/SignalBus.h"
#include "level_scene/offer/EndGameOfferController.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/tour/CityTourManager.h"
#include "meta/prelevel/PreLevelSignals.h"
#include "online/analytics/AnalyticsEventReporter.h"
#include "online/analytics/AttributionReporter.h"
#include "online/analytics/EventLog.h"
#include "online/notifications/NotificationManager.h"
#include "online/notifications/NotificationSignals.h"

namespace game {

namespace {

template <class... Signals> void Declare(SignalBus& bus)
{
    (bus.Declare<Signals>(), ...);
}

} // namespace

void BindAnalytics(Container& scene)
{
    // Who fires them comes and goes with the map and the levels.
    Declare<AnalyticsBetChangeSignal, AnalyticsCityTourOpenSignal, AnalyticsEgoSignal, AnalyticsEnhancedUse,
            AnalyticsEpisodeCompleteSignal, AnalyticsFPSSignal, AnalyticsLevelEndRewardSignal,
            AnalyticsLevelEndSignal, AnalyticsLevelStartSignal, AnalyticsLevelsCompleteSignal,
            AnalyticsOpenFromNotificationSignal, AnalyticsOutOfEnergySignal, AnalyticsTileUnlockSignal>(
        scene.Signals());

    // The services of a platform take its place.
    if (scene.Get<BuildData>().HasEventLog)
        scene.Add<EventLog, IAnalyticsService, IAttributionService>();
    scene.Add<AttributionReporter>();
    scene.Add<AnalyticsEventReporter>();
    // By now somebody hears how the player has come.
    scene.Add<NotificationManager>();
}

} // namespace game
