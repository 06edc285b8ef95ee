/*
 * Binds the online services and declares their signals in two containers. Connectivity and the
 * remote config go into the process container, and what works with the player's account goes into
 * the scene's. Each signal is declared on the bus of the container whose services use it.
 */
#include "online/OnlineServices.h"

#include "engine/container/SignalBus.h"
#include "online/EpisodeBackup.h"
#include "online/InternetConnectivity.h"
#include "online/LiveopsBackup.h"
#include "online/LogUpload.h"
#include "online/OnlineSignals.h"
#include "online/ProgressSaver.h"
#include "online/RemoteConfig.h"
#include "online/ServerDemands.h"
#include "online/ServerManager.h"
#include "online/ServerPlayerModel.h"
#include "online/admin/AdminChanges.h"
#include "online/admin/ServerAdminCommandManager.h"
#include "online/support/HelpPage.h"
#include "online/support/SupportChatController.h"

namespace game {

void BindConnectivity(Container& process)
{
    SignalBus& bus = process.Signals();
    bus.Declare<InternetConnectivityStatusChangedSignal,
                InternetConnectivityRestoredOnApplicationFocusSignal>();
    process.Add<InternetConnectivity>();
    // After all others, since it reads the player's values.
    process.Add<RemoteConfig>({1});
}

void BindServer(Container& scene)
{
    SignalBus& bus = scene.Signals();
    bus.Declare<AnalyticsAdminCommandSignal, AnalyticsRefreshProgressSignal, AnalyticsSupportSignal,
                LoginFinishedSignal, SupportChatUnreadCountReceivedSignal>();

    scene.Add<ServerPlayerModel>();
    scene.Add<ServerManager>();
    // ProgressSaver injects ServerDemands, which is bound only after it, so these lines don't
    // follow the order in which the services need each other.
    scene.Add<ProgressSaver>();
    scene.Add<ServerDemands>();
    scene.Add<ServerAdminCommandManager>();
    scene.Add<AdminChanges>();
    // The second type is the interface by which others ask for the service, as the tests do with
    // Get<ILiveopsBackup>().
    scene.Add<EpisodeBackup, IEpisodeBackup>();
    scene.Add<LiveopsBackup, ILiveopsBackup>();
    scene.Add<LogUpload>();
    scene.Add<HelpPage, ISupportChat>();
    scene.Add<SupportChatController>();
}

} // namespace game
