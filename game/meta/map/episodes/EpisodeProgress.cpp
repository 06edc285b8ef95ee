/*
 * Turns the purchase of a tile into stored progress and tells the server and the reports about it.
 * Inside one database write the price is taken, the gains are granted, the tile and its neighbours
 * change status, and a finished city hands over to the next episode. The backup and the signals
 * follow only after that write. MapData keeps describing the city on screen even when CommonModel
 * has moved on to the next.
 */
#include "meta/map/episodes/EpisodeProgress.h"

#include "app/persistence/DatabaseManager.h"
#include "app/persistence/Prefs.h"
#include "economy/CommonModel.h"
#include "economy/PlayerInventoryModel.h"
#include "economy/RewardManager.h"
#include "engine/container/SignalBus.h"
#include "engine/data/Json.h"
#include "liveops/BaseLiveopsController.h"
#include "liveops/LiveopsManager.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/MapData.h"
#include "online/RemoteConfig.h"

namespace game {

EpisodeProgress::Unlock EpisodeProgress::UnlockTile(const TileIndex& cell,
                                                    const std::function<void()>& addOwn)
{
    // The cell must have a tile, as the map gives null for the others.
    const TileData& tile = *_mapData[cell];
    Unlock unlock;
    _databaseManager.User().Write([&] {
        _inventory.Money.Decrement(_inventory.GetTileCost(tile.Cost));
        unlock = RecordUnlock(cell);
        if (addOwn)
            addOwn();
        // Has to follow RecordUnlock, which stores the status that decides whether the city is
        // complete, and whose result would overwrite this flag.
        unlock.IsEpisodeCompleted = TryProgressToNextEpisode(CompleteRewards::Give);
        // Last in the write, so that it covers preferences set by the steps above.
        _userPrefs.ForceFlush();
    });
    SendServerSave();
    Report(tile, unlock);
    // Fetches whether a newer version of the game has more cities, for the popup that then tells the player.
    if (IsLastEpisodeAndCompleted())
        _remoteConfig.ForcedFetch();
    return unlock;
}

EpisodeProgress::Unlock EpisodeProgress::RecordUnlock(const TileIndex& cell)
{
    Unlock unlock{.Tier = _mapData.Shape().GetTierOfTileIndex(cell),
                  .Revealed = GetTilesToLockOnTileUnlock(cell)};
    // The headquarters has the tier -2, which is no ring, and brings no gains.
    if (!_mapData[cell]->IsHQ())
        _rewardManager.GiveRewards(_mapData.GetTileUnlockGains(unlock.Tier), "TileUnlock", Grant::Unclaimed);
    _databaseManager.User().Change(_mapData.Status(), [&](EpisodeStatusData& status) {
        status.TilesStatus[cell.ToString()] = TileStatus::Unlocked;
        for (const TileIndex& revealed : unlock.Revealed)
            status.TilesStatus[revealed.ToString()] = TileStatus::Locked;
    });
    return unlock;
}

void EpisodeProgress::DebugUnlockTiles(int tileSkipCount, const std::function<void(const TileIndex&)>& addOwn)
{
    _databaseManager.User().Write([&] {
        for (const TileData& tile : _mapData.Tiles()) {
            // Built tiles are passed over before the count is touched, so they don't use it up.
            // With nine tiles, two of them built, and a count of 3, four get built.
            if (_mapData.IsUnlocked(tile.tileIndex) || tileSkipCount-- > 0)
                continue;
            RecordUnlock(tile.tileIndex);
            if (addOwn)
                addOwn(tile.tileIndex);
        }
        TryProgressToNextEpisode(CompleteRewards::Give);
        _userPrefs.ForceFlush();
    });
    SendServerSave();
}

std::vector<TileIndex> EpisodeProgress::GetTilesToLockOnTileUnlock(const TileIndex& cell) const
{
    std::vector<TileIndex> hidden;
    // A neighbour may lie off the map, so null is ruled out before its status is asked for. Only
    // hidden ones count: a built one must not go back to being for sale. With only the
    // headquarters (1,1) built in a 3 by 3 city, (1,0) reveals (2,0) and (0,0).
    for (const TileIndex& neighbor : {cell.Right(), cell.Top(), cell.Left(), cell.Bottom()})
        if (_mapData[neighbor] != nullptr && _mapData.GetTileStatus(neighbor) == TileStatus::Hidden)
            hidden.push_back(neighbor);
    return hidden;
}

void EpisodeProgress::Report(const TileData& tile, const Unlock& unlock)
{
    if (!tile.IsHQ())
        _bus.Fire(AnalyticsTileUnlockSignal{.TileId = tile.Id,
                                            .Tier = unlock.Tier,
                                            .TileLocation = tile.tileIndex,
                                            .Cost = tile.Cost,
                                            .Rewards = _mapData.GetTileUnlockGains(unlock.Tier)});
    if (!unlock.IsEpisodeCompleted)
        return;
    // The current episode is already the next one here, so the finished one is read from the last
    // completed.
    AnalyticsEpisodeCompleteSignal completed{.CompletedEpisode = _commonModel.LastCompletedEpisode()};
    if (_liveopsManager != nullptr)
        for (const BaseLiveopsController* const liveops : _liveopsManager->GetCurrentActiveLiveops())
            completed.ActiveLiveOps.push_back(liveops->Id());
    _bus.Fire(completed);
}

// Nothing here remembers an earlier grant, so a caller that finds a city whose reward was already
// given must pass Skip.
bool EpisodeProgress::TryProgressToNextEpisode(CompleteRewards rewards)
{
    if (!_mapData.IsAllTilesUnlocked())
        return false;
    if (rewards == CompleteRewards::Give)
        _rewardManager.GiveRewards(_mapData.Episode().Rewards, "EpisodeComplete", Grant::Unclaimed);
    _commonModel.SetLastCompletedEpisode(_mapData.Id());
    // For the last episode the next one is itself, which keeps the player there.
    _commonModel.SetCurrentEpisode(_episodeContent.GetNextEpisodeId(_mapData.Id()));
    return true;
}

bool EpisodeProgress::IsLastEpisodeAndCompleted() const
{
    return _episodeContent.IsLastEpisode(_mapData.Id()) && _mapData.IsAllTilesUnlocked();
}

void EpisodeProgress::SendServerSave()
{
    if (_backup != nullptr)
        _backup->Save(ToJson(*_mapData.Status()));
}

} // namespace game
