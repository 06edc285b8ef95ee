#pragma once

#include "app/startup/BaseSceneController.h"
#include "engine/Forward.h"

#include <vector>

namespace game {

class ArtworkRotation;
class CommonModel;
class FeatureManager;
class LiveopsManager;
class ServerManager;
class ServerPlayerModel;
class SessionPersistence;
enum class Artwork;

// The scene below the map and the levels, with what both need. It stays until all scenes are loaded anew.
class CommonSceneController : public BaseSceneController {
public:
    void BeforeLoad() override;
    Task<> Load() override;

private:
    // Nobody waits for them.
    Task<> SendFirstSessionRequests();
    void UnlockArtworks();
    std::vector<Artwork> UnlockedArtworks(bool withEnhanced) const;

    ArtworkRotation& _artworkRotation = inject;
    CommonModel& _commonModel = inject;
    FeatureManager& _featureManager = inject;
    LiveopsManager& _liveopsManager = inject;
    ServerManager& _serverManager = inject;
    ServerPlayerModel& _serverPlayer = inject;
    SessionPersistence& _sessionPersistence = inject;
    SignalBus& _bus = inject;
};

} // namespace game
