#include "online/analytics/AnalyticsServices.h"

#include "app/BuildData.h"
#include "app/util/FPSChecker.h"
#include "board/level/LevelReports.h"
#include "engine/container/Container.h"
#include "engine/container/SignalBus.h"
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

void BindAnalytics(Container& scene)
{
    // Map and levels, which fire these signals, come and go; the reporters here stay.
    SignalBus& bus = scene.Signals();
    bus.Declare<AnalyticsBetChangeSignal, AnalyticsCityTourOpenSignal, AnalyticsEgoSignal,
                AnalyticsEnhancedUse, AnalyticsEpisodeCompleteSignal, AnalyticsFPSSignal,
                AnalyticsLevelEndRewardSignal, AnalyticsLevelEndSignal, AnalyticsLevelStartSignal,
                AnalyticsLevelsCompleteSignal, AnalyticsOpenFromNotificationSignal,
                AnalyticsOutOfEnergySignal, AnalyticsTileUnlockSignal>();

    // A build for a platform with services of its own adds those here instead.
    if (scene.Get<BuildData>().HasEventLog)
        scene.Add<EventLog, IAnalyticsService, IAttributionService>();
    scene.Add<AttributionReporter>();
    scene.Add<AnalyticsEventReporter>();
    // After the reporters, which want to hear whether a notification has opened the game.
    scene.Add<NotificationManager>();
}

} // namespace game
