#include "app/startup/CommonSceneController.h"

#include "app/Signals.h"
#include "app/persistence/SessionPersistence.h"
#include "app/startup/ProgressRefresher.h"
#include "app/views/ArtworkRotation.h"
#include "economy/ChefsJourneyManager.h"
#include "economy/CommonModel.h"
#include "economy/FeatureManager.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "liveops/LiveopsManager.h"
#include "online/OnlineSignals.h"
#include "online/ServerManager.h"
#include "online/ServerPlayerModel.h"
#include "online/commands/SaveCommand.h"

namespace game {

void CommonSceneController::BeforeLoad()
{
    _artworkRotation.Restore(UnlockedArtworks(_commonModel.IsEnhancedAlreadyUnlocked()));
    _bus.Subscribe<ChefsJourneyRankUpSignal>(this, &CommonSceneController::UnlockArtworks);
    // Unlocks the artworks of the enhanced mode in time for the way into its first level.
    _bus.Subscribe<SceneChangedSignal>(this, &CommonSceneController::UnlockArtworks);
    _bus.Subscribe<InternetConnectivityRestoredOnApplicationFocusSignal>(
        this, &CommonSceneController::OnPlayerReturned);
    _bus.Subscribe(this, &CommonSceneController::OnFocusChanged);
}

Task<> CommonSceneController::Load()
{
    Launch(SendFirstSessionRequests());
    co_await _liveopsManager.Load();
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
        co_return;
    Launch(_serverManager.Execute<SaveCommand>());
    co_await _liveopsManager.SendServerUpdateRequest();
}

void CommonSceneController::OnPlayerReturned()
{
    Launch(CatchUpWithServer());
}

// The player may go on with another device, so the server gets the records that it has missed so far.
void CommonSceneController::OnFocusChanged(const ApplicationFocusChangedSignal& signal)
{
    if (!signal.IsFocused && _liveopsManager.IsLoaded())
        for (BaseLiveopsController* const liveops : _liveopsManager.All())
            Launch(liveops->SendToBackend());
}

// A progress that is behind the server's is replaced by it, and then all scenes are loaded anew.
Task<> CommonSceneController::CatchUpWithServer()
{
    if (co_await _serverManager.Execute<SaveCommand>())
        co_await _liveopsManager.SendServerUpdateRequest();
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
