#include "app/startup/CommonSceneController.h"

#include "app/Signals.h"
#include "app/logging/LogService.h"
#include "app/persistence/SessionPersistence.h"
#include "app/startup/ProgressRefresher.h"
#include "app/views/ArtworkRotation.h"
#include "economy/ChefsJourneyManager.h"
#include "economy/CommonModel.h"
#include "economy/FeatureManager.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/container/SignalBus.h"
#include "engine/input/Input.h"
#include "liveops/LiveopsManager.h"
#include "online/ProgressSaver.h"
#include "online/ServerDemands.h"
#include "online/ServerManager.h"
#include "online/ServerPlayerModel.h"
#include "online/commands/SaveCommand.h"

#include <algorithm>
#include <utility>

namespace game {

namespace {

// Between two attempts to catch up with the server.
constexpr Seconds FirstPause = 2s;
constexpr Seconds LongestPause = 60s;
// A player who hasn't touched the game for so long may have used another device meanwhile.
constexpr Seconds LongIdleness = 10s;
// How long a map waits for the live events of another device.
constexpr Seconds LongestWaitForEvents = 4s;

} // namespace

void CommonSceneController::Initialize()
{
    _logService.BeginAnew();
}

void CommonSceneController::BeforeLoad()
{
    _artworkRotation.Restore(UnlockedArtworks(_commonModel.IsEnhancedAlreadyUnlocked()));
    _bus.Subscribe<ChefsJourneyRankUpSignal>(this, &CommonSceneController::UnlockArtworks);
    // Unlocks the artworks of the enhanced mode in time for the way into its first level.
    _bus.Subscribe<SceneChangedSignal>(this, &CommonSceneController::UnlockArtworks);
    _bus.Subscribe(this, &CommonSceneController::OnFocusChanged);
}

Task<> CommonSceneController::Load()
{
    const Task<> requests = SendFirstSessionRequests();
    co_await _liveopsManager.Load();
    // The progress of another device comes without its live events. Until the server has sent them, too, the
    // map would sell their tiles as if they were the first, and then be loaded once more.
    if (!_sessionPersistence.GetBool(ProgressRefresher::IsProgressNewKey))
        co_return;
    _sessionPersistence.SetBool(ProgressRefresher::IsProgressNewKey, false);
    co_await Until([&requests, waited = Seconds()]() mutable {
        waited += Time::UnscaledDelta();
        return requests.IsFinished() || waited > LongestWaitForEvents;
    });
}

// A device that lies open beside the other one never loses the focus. Without this, the next level won here
// would overrule what the player has done there.
void CommonSceneController::Tick()
{
    _sinceTouch += Time::UnscaledDelta();
    if (!Input::Touches().empty() && std::exchange(_sinceTouch, 0s) > LongIdleness)
        Launch(CatchUpWithServer());
}

Task<> CommonSceneController::SendFirstSessionRequests()
{
    constexpr std::string_view key = ProgressRefresher::ShouldPreventSendSaveGameOnStartKey;
    if (_sessionPersistence.GetBool(key)) {
        _sessionPersistence.SetBool(key, false);
        Log::I("Not sending save game on start because ShouldPreventSendSaveGameOnStart is true");
        _serverManager.SkipLoginOnSessionStart();
        co_return;
    }
    co_await _serverManager.SendLoginOnSessionStart();
    if (!_serverPlayer.IsLoggedIn())
        co_await Delay(FirstPause);
    co_await CatchUpWithServer();
}

void CommonSceneController::OnFocusChanged(const ApplicationFocusChangedSignal& signal)
{
    // The player may have used another device while this one slept.
    if (signal.IsFocused)
        Launch(CatchUpWithServer());
    // He may go on with another device, so the server gets the records that it has missed so far.
    else if (_liveopsManager.IsLoaded())
        for (BaseLiveopsController* const liveops : _liveopsManager.All())
            Launch(liveops->SendToBackend());
}

// A progress that is behind the server's is replaced by it, and then all scenes are loaded anew. A device
// that has just woken up may have no connection yet, so this tries again, ever more rarely.
Task<> CommonSceneController::CatchUpWithServer()
{
    _progressSaver.OnPlayerReturned();
    const int number = ++_lastCatchUp;
    for (Seconds pause = FirstPause; !co_await TryToCatchUp(); pause = std::min(2 * pause, LongestPause)) {
        co_await Delay(pause);
        if (number != _lastCatchUp)
            co_return;
    }
}

Task<bool> CommonSceneController::TryToCatchUp()
{
    if (co_await _serverManager.Execute<SaveCommand>())
        co_return co_await _liveopsManager.SendServerUpdateRequest();
    co_return !_serverManager.HasServer() || _serverDemands.WillReplaceProgress();
}

void CommonSceneController::UnlockArtworks()
{
    _artworkRotation.Unlock(UnlockedArtworks(_commonModel.IsEnhancedUnlocked()));
}

std::vector<Artwork> CommonSceneController::UnlockedArtworks(bool withEnhanced) const
{
    const std::pair<Artwork, bool> artworks[] = {
        {Artwork::Butcher,    _featureManager.ButcherUnlocked},
        {Artwork::Slicer,     _featureManager.SlicerUnlocked },
        {Artwork::MrFire,     _featureManager.MrFireUnlocked },
        {Artwork::Monk,       _featureManager.MonkUnlocked   },
        {Artwork::Electrify,  withEnhanced                   },
        {Artwork::MasterChef, withEnhanced                   },
    };
    std::vector<Artwork> unlocked;
    for (const auto& [artwork, isUnlocked] : artworks)
        if (isUnlocked)
            unlocked.push_back(artwork);
    return unlocked;
}

} // namespace game
