#pragma once

#include "app/startup/BaseSceneController.h"
#include "engine/Forward.h"
#include "engine/Types.h"
#include "engine/container/Hooks.h"

#include <vector>

namespace game {

class ArtworkRotation;
class CommonModel;
class FeatureManager;
class LiveopsManager;
class LogService;
class ProgressSaver;
class ServerDemands;
class ServerManager;
class ServerPlayerModel;
class SessionPersistence;
enum class Artwork;
struct ApplicationFocusChangedSignal;

// The parent scene of the map and the levels, with what both need. It stays until all scenes are reloaded.
class CommonSceneController : public BaseSceneController, public Initializable, public Tickable {
public:
    void Initialize() override;
    void BeforeLoad() override;
    Task<> Load() override;
    void Tick() override;

private:
    // Logs in, then sends the player's progress and asks for newer records of the live events. Loading
    // only waits for it after the progress of another device has come.
    Task<> SendFirstSessionRequests();
    Task<> CatchUpWithServer();
    // False if another attempt may help.
    Task<bool> TryToCatchUp();
    void OnFocusChanged(const ApplicationFocusChangedSignal& signal);
    void UnlockArtworks();
    std::vector<Artwork> UnlockedArtworks(bool withEnhanced) const;

    ArtworkRotation& _artworkRotation = inject;
    CommonModel& _commonModel = inject;
    FeatureManager& _featureManager = inject;
    LiveopsManager& _liveopsManager = inject;
    LogService& _logService = inject;
    ProgressSaver& _progressSaver = inject;
    ServerDemands& _serverDemands = inject;
    ServerManager& _serverManager = inject;
    ServerPlayerModel& _serverPlayer = inject;
    SessionPersistence& _sessionPersistence = inject;
    SignalBus& _bus = inject;

    // Counts the attempts to catch up with the server: a new one takes the place of the last.
    int _lastCatchUp = 0;
    Seconds _sinceTouch{0};
};

} // namespace game
