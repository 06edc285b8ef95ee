#pragma once

#include "engine/Forward.h"
#include "engine/container/Inject.h"
#include "engine/data/Json.h"

#include <string>

namespace game {

class CommonModel;
class Freebies;
class IAPProductProvider;
class InternetConnectivity;
class LevelLoader;
class NotificationManager;
class PlayerInventoryModel;
class ServerManager;
class ServerPlayerModel;
struct BuildData;

// The values about the player that all events have. Some are JSON in a string.
class AnalyticsBase {
protected:
    ~AnalyticsBase() = default;

    // Adds the common values to `event`, except those that it has already.
    void AppendCommonData(Json& event) const;

    // JSON with whether the player is online, has ever paid, and allows notifications.
    std::string GetPlayerData() const;
    int GetEnergy() const;
    int GetCoin() const;

    // Name of the player's next level, or of the level `levelIndex`.
    std::string GetLevelId() const;
    std::string GetLevelId(int levelIndex) const;

    CommonModel& _commonModel = inject;

private:
    std::string GetBoosters() const;
    std::string GetUnlimitedBoosters() const;
    std::string GetBackend() const;
    std::string GetInventory() const;

    BuildData& _buildData = inject;
    Freebies& _freebies = inject;
    IAPProductProvider& _iapProductProvider = inject;
    InternetConnectivity& _internetConnectivity = inject;
    LevelLoader& _levelLoader = inject;
    NotificationManager& _notificationManager = inject;
    PlayerInventoryModel& _inventory = inject;
    ServerManager& _serverManager = inject;
    ServerPlayerModel& _serverPlayer = inject;
};

} // namespace game
