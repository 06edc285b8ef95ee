/*
 * Fills the process's container with the services that the rest of the game relies on. It first
 * declares the signals they share on the container's bus, then adds engine services, build data,
 * log, saves, time and bundles, and finally lets BindConnectivity add its part to the same
 * container.
 */
#include "app/AppServices.h"

#include "app/BuildData.h"
#include "app/Signals.h"
#include "app/bundles/AssetBundleManager.h"
#include "app/logging/LogService.h"
#include "app/persistence/DatabaseManager.h"
#include "app/persistence/Prefs.h"
#include "app/persistence/SessionPersistence.h"
#include "app/time/AwaitAndTimersStopper.h"
#include "app/time/DateProvider.h"
#include "app/time/DeferCallService.h"
#include "app/time/EngineLifecycleSignalPublisher.h"
#include "app/time/TimerService.h"
#include "app/util/QualityTiers.h"
#include "engine/container/SignalBus.h"
#include "engine/net/HttpClient.h"
#include "engine/text/Localization.h"
#include "online/OnlineServices.h"

namespace game {

void BindAppServices(Container& process)
{
    SignalBus& bus = process.Signals();
    bus.Declare<SceneChangedSignal, TopSceneChangedSignal, ApplicationFocusChangedSignal, TimeTickedSignal,
                SavingFailedSignal, ServerTimeReceivedSignal, ForceUpdateServerTimeSignal,
                ShowSlidingTextSignal, WillSendLogsSignal>();

    process.Add<HttpClient>();
    process.Add<BundleStore>();
    process.Add<Localization>();

    // BuildDataReader gets this object injected and fills it from files, so whoever reads it has
    // to begin after the reader.
    process.Add<BuildData>();
    // Lower numbers begin earlier: the reader at -1002, then the log at -1001, then the database
    // at -1000. A service that needs one of them at its start has to come after it.
    process.Add<BuildDataReader>({-1002});
    // Before the services below, so that the log files contain what they report.
    process.Add<LogService>({-1001});
    process.Add<GlobalPrefs>();
    process.Add<UserPrefs>();
    process.Add<SessionPersistence>();
    process.Add<DatabaseManager>({-1000});

    process.Add<DateProvider>();
    process.Add<DeferCallService>();
    process.Add<TimerService>();
    process.Add<AwaitAndTimersStopper>();
    process.Add<EngineLifecycleSignalPublisher>();
    process.Add<AssetBundleManager>();
    process.Add<QualityTiers>();
    BindConnectivity(process);
}

} // namespace game
