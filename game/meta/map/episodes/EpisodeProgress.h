#pragma once

#include "economy/Reward.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"
#include "meta/map/episodes/TileIndex.h"

#include <functional>
#include <optional>

namespace game {

class CommonModel;
class DatabaseManager;
class EpisodeContentManager;
class LiveopsManager;
class MapData;
class PlayerInventoryModel;
class RemoteConfig;
class RewardManager;
class UserPrefs;
struct TileData;

// For reports.
struct AnalyticsTileUnlockSignal {
    std::string TileId;
    int Tier = 0;
    TileIndex TileLocation;
    // Without PlayerInventoryModel::TileCostMultiplier.
    int Cost = 0;
    std::vector<Reward> Rewards;
};
struct AnalyticsEpisodeCompleteSignal {
    std::string CompletedEpisode;
    // The ids of the events that are running.
    std::vector<std::string> ActiveLiveOps;
};

// The copy of the player's city on the server, as the JSON of its EpisodeStatusData. Bound where there is a
// server.
class IEpisodeBackup {
public:
    // Doesn't wait for the server.
    virtual void Save(std::string city) = 0;
    // The last one saved, perhaps of another episode. Nothing where it can't be had.
    virtual Task<std::optional<std::string>> Load() = 0;

protected:
    ~IEpisodeBackup() = default;
};

// The player's progress in the city, and the way to the next one. The cost and the gains of a tile are stored
// together, before any of it is shown, so that a crash never leaves half of a purchase.
class EpisodeProgress {
public:
    struct Unlock {
        // See EpisodeTiersShapeData.
        int Tier = 0;
        // Neighbours that can be bought from now on, in the order right, top, left, bottom.
        std::vector<TileIndex> Revealed;
        bool IsEpisodeCompleted = false;
    };
    // The player must have the money. `addOwn` grants what is special to the tile; it is stored together with
    // the purchase.
    Unlock UnlockTile(const TileIndex& cell, const std::function<void()>& addOwn = {});

    // For developers: builds all tiles but the first `tileSkipCount` that aren't built yet. Nothing is paid
    // and reported. `addOwn` is called for each, as in UnlockTile.
    void DebugUnlockTiles(int tileSkipCount, const std::function<void(const TileIndex&)>& addOwn = {});

    // If all tiles are built, moves the player to the next episode and returns true. After the last episode
    // he stays in it.
    enum class CompleteRewards { Give, Skip };
    bool TryProgressToNextEpisode(CompleteRewards rewards);
    // There is nothing more to build in this version of the game.
    bool IsLastEpisodeAndCompleted() const;

    void SendServerSave();

private:
    // Grants the tile's gains, and stores that it is built. Call it within a write.
    Unlock RecordUnlock(const TileIndex& cell);
    std::vector<TileIndex> GetTilesToLockOnTileUnlock(const TileIndex& cell) const;
    void Report(const TileData& tile, const Unlock& unlock);

    CommonModel& _commonModel = inject;
    DatabaseManager& _databaseManager = inject;
    EpisodeContentManager& _episodeContent = inject;
    IEpisodeBackup* _backup = inject;
    LiveopsManager* _liveopsManager = inject;
    MapData& _mapData = inject;
    PlayerInventoryModel& _inventory = inject;
    RemoteConfig& _remoteConfig = inject;
    RewardManager& _rewardManager = inject;
    SignalBus& _bus = inject;
    UserPrefs& _userPrefs = inject;
};

} // namespace game
