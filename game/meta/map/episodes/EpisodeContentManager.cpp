/*
 * Keeps the ordered list of episodes and loads or unloads the bundles of one. Initialize() has to
 * run first, as an id that isn't in _episodes can't be loaded. LoadEpisode() runs a LoadBundle()
 * for each bundle, and these note their successes in _loadedBundles, from which UnloadEpisode()
 * later works.
 */
#include "meta/map/episodes/EpisodeContentManager.h"

#include "app/bundles/AssetBundleManager.h"
#include "economy/CommonModel.h"
#include "engine/Log.h"
#include "engine/assets/BundleStore.h"
#include "engine/data/Json.h"
#include "online/RemoteConfig.h"

#include <algorithm>

namespace game {

namespace {

constexpr std::string_view EpisodeContentManagerTag = "EpisodeContentManager";

} // namespace

void EpisodeContentManager::Initialize()
{
    if (const auto* const list = _assetBundleManager.LoadAsset<TextAsset>(ListKey))
        _episodes = ReadList(list->Text);
}

std::vector<EpisodeMetaData> EpisodeContentManager::ReadList(const std::string& json)
{
    auto episodes = FromJson<std::vector<EpisodeMetaData>>(json, ListKey);
    if (!episodes)
        Log::E(EpisodeContentManagerTag, episodes.Error());
    return episodes ? std::move(*episodes) : std::vector<EpisodeMetaData>();
}

Task<bool> EpisodeContentManager::LoadEpisode(std::string episodeId)
{
    const int index = GetEpisodeIndex(episodeId);
    if (index < 0) {
        Log::E(EpisodeContentManagerTag, "This build has no episode {}.", episodeId);
        co_return false;
    }
    std::vector<std::string> bundles = _episodes[static_cast<std::size_t>(index)].BundleDependencies;
    bundles.push_back(ToEpisodeBundleName(episodeId));
    std::vector<Task<bool>> loads;
    for (const std::string& bundle : bundles)
        loads.push_back(LoadBundle(bundle));
    bool areLoaded = true;
    // Awaits each load even after one has failed. Leaving early could let a later one add its
    // bundle after UnloadEpisode() had emptied the list.
    for (const Task<bool>& load : loads)
        areLoaded &= co_await load;
    if (!areLoaded) {
        Log::E(EpisodeContentManagerTag, "Could not load episode: {}", episodeId);
        Log::I(EpisodeContentManagerTag, "Unloading any loaded bundles after failed load attempt: {}",
               episodeId);
        UnloadEpisode();
    }
    co_return areLoaded;
}

Task<bool> EpisodeContentManager::LoadBundle(std::string bundle)
{
    if (!_assetBundleManager.IsBundleDownloaded(bundle))
        co_await _assetBundleManager.DownloadAndUpdateAssetBundle(bundle);
    if (!co_await _assetBundleManager.LoadAssetBundle(bundle))
        co_return false;
    // Noted only after success, so that each entry stands for one load that UnloadEpisode() has to
    // undo.
    _loadedBundles.push_back(std::move(bundle));
    co_return true;
}

void EpisodeContentManager::UnloadEpisode()
{
    // The exchange empties the list before the first bundle goes, so a second call finds nothing
    // to unload.
    for (const std::string& bundle : std::exchange(_loadedBundles, {}))
        _assetBundleManager.UnloadAssetBundle(bundle);
}

int EpisodeContentManager::GetEpisodeIndex(std::string_view episodeId) const
{
    const auto episode = std::ranges::find(_episodes, episodeId, &EpisodeMetaData::Id);
    return episode != _episodes.end() ? static_cast<int>(episode - _episodes.begin()) : -1;
}

int EpisodeContentManager::GetCurrentEpisodeIndex() const
{
    return GetEpisodeIndex(_commonModel.CurrentEpisode());
}

const std::string& EpisodeContentManager::GetNextEpisodeId(std::string_view episodeId) const
{
    // With three episodes, the last has index 2, and min(3, 2) gives its own id again. An unknown
    // id has index -1 and so leads to the first episode. With an empty list, at() throws.
    const auto next = static_cast<std::size_t>(GetEpisodeIndex(episodeId) + 1);
    return _episodes.at(std::min(next, _episodes.size() - 1)).Id;
}

bool EpisodeContentManager::IsNewEpisodesReleased() const
{
    // Indices start at 0: with three episodes here the highest is 2, so a value of 3 or more means
    // that there are others.
    return _remoteConfig.GetInt("max_episode_index") >= std::ssize(_episodes);
}

} // namespace game
