#pragma once

#include "engine/Forward.h"
#include "engine/Inject.h"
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

// What events say of the player, whatever they are about. Some values are JSON in a text.
class AnalyticsBase {
protected:
    ~AnalyticsBase() = default;

    // What the event says of itself stays as it is.
    void AppendCommonData(Json& event) const;

    // What he is to the shop and to us: whether he is online, has ever paid, and lets us remind him.
    std::string GetPlayerData() const;
    int GetEnergy() const;
    int GetCoin() const;

    // The name of the next level that he plays, or of another one.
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
