#pragma once

#include "engine/container/Inject.h"
#include "engine/storage/Database.h"
#include "engine/tasks/Task.h"
#include "meta/map/episodes/EpisodeStatusData.h"

#include <optional>

namespace game {

class AssetBundleManager;
class CommonModel;
class DatabaseManager;
class EpisodeContentManager;
class EpisodeProgress;
class GlobalPrefs;
class IEpisodeBackup;
class MapData;
class PlayerInventoryModel;
class PopupManager;
class UserPrefs;

// Fills the map's data: finds the city that the player is in, and what is built of it.
class EpisodeLoader {
public:
    // False where the city's content can't be had.
    Task<bool> Load();

    // Call this when the player's progress is replaced on purpose. It forgets which cities this device had
    // saves for, which would otherwise be recovered from the server.
    static void DeleteAllCreatedBeforeFlags(GlobalPrefs& globalPrefs);

private:
    Task<bool> LoadEpisode(std::string episodeId);
    Task<Stored<EpisodeStatusData>> LoadStatus(const EpisodeData* episode);
    Task<std::optional<EpisodeStatusData>> RecoverFromServer(const EpisodeData* episode);
    Stored<EpisodeStatusData> Reset(const EpisodeData& episode, const EpisodeStatusData& old);
    void TellOfRefund();

    AssetBundleManager& _assetBundleManager = inject;
    CommonModel& _commonModel = inject;
    DatabaseManager& _databaseManager = inject;
    EpisodeContentManager& _episodeContent = inject;
    EpisodeProgress& _episodeProgress = inject;
    GlobalPrefs& _globalPrefs = inject;
    IEpisodeBackup* _backup = inject;
    MapData& _mapData = inject;
    PlayerInventoryModel& _inventory = inject;
    PopupManager* _popupManager = inject;
    UserPrefs& _userPrefs = inject;
};

} // namespace game
