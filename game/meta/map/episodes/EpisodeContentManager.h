#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/data/Record.h"
#include "engine/tasks/Task.h"

#include <string>
#include <vector>

namespace game {

using namespace engine;

class AssetBundleManager;
class CommonModel;
class RemoteConfig;

// An episode of the list "episodes".
struct EpisodeMetaData {
    std::string Id = column("id");
    // Bundles that the episode needs besides its own.
    std::vector<std::string> BundleDependencies = column("bundles");

    // The term for its name.
    std::string LocaleKey() const { return "episode_name_" + Id; }
};

// The episodes of this build in their order, and the bundles and names of their content.
class EpisodeContentManager : public Initializable {
public:
    void Initialize() override;

    // Loads the episode's bundles, after downloading those that aren't on this device. False, with a line in
    // the log, if one can't be loaded; then none stays loaded.
    Task<bool> LoadEpisode(std::string episodeId);
    // Unloads all that LoadEpisode has loaded, even if the player is in another episode by now.
    void UnloadEpisode();

    static constexpr std::string_view ListKey = "episodes";
    // Empty, with a line in the log, where it has faults.
    static std::vector<EpisodeMetaData> ReadList(const std::string& json);

    const std::vector<EpisodeMetaData>& Episodes() const { return _episodes; }
    // -1 where there is none.
    int GetEpisodeIndex(std::string_view episodeId) const;
    int GetCurrentEpisodeIndex() const;
    // For the last episode its own id.
    const std::string& GetNextEpisodeId(std::string_view episodeId) const;
    bool IsFirstEpisode(std::string_view episodeId) const { return GetEpisodeIndex(episodeId) == 0; }
    bool IsLastEpisode(std::string_view episodeId) const { return GetNextEpisodeId(episodeId) == episodeId; }
    // Whether a newer version of the game has more episodes.
    bool IsNewEpisodesReleased() const;

    static std::string ToEpisodeBundleName(std::string_view episodeId)
    {
        return "episode_" + std::string(episodeId);
    }
    static std::string LockTileVisualAssetName(std::string_view episodeId)
    {
        return std::string(episodeId) + "_locked";
    }
    static std::string EpisodeUnlockSFX(std::string_view episodeId)
    {
        return "sfx_" + std::string(episodeId) + "_unlock";
    }

private:
    Task<bool> LoadBundle(std::string bundle);

    AssetBundleManager& _assetBundleManager = inject;
    CommonModel& _commonModel = inject;
    RemoteConfig& _remoteConfig = inject;

    std::vector<EpisodeMetaData> _episodes;
    std::vector<std::string> _loadedBundles;
};

} // namespace game
