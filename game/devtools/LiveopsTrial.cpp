#include "devtools/LiveopsTrial.h"

#include "app/Signals.h"
#include "app/bundles/AssetBundleManager.h"
#include "app/startup/BaseSceneController.h"
#include "engine/Log.h"
#include "engine/SignalBus.h"
#include "engine/runtime/Options.h"
#include "liveops/LiveopsManager.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/EpisodeData.h"

namespace game {

namespace {

constexpr std::string_view Tag = "LiveopsTrial";

} // namespace

void LiveopsTrial::Initialize()
{
    if (_options.Find("--liveops") != nullptr)
        _bus.Subscribe(this, &LiveopsTrial::OnTopSceneChanged);
}

// The events were loaded with the scene below the map or the level.
void LiveopsTrial::OnTopSceneChanged(const TopSceneChangedSignal& signal)
{
    auto* const manager = signal.CurrentTopScene->Find<LiveopsManager>();
    if (manager == nullptr || !manager->IsLoaded())
        return;
    _bus.Unsubscribe(this);
    Launch(Begin(manager));
}

Task<> LiveopsTrial::Begin(LiveopsManager* manager)
{
    const std::string& wanted = *_options.Find("--liveops");
    for (BaseLiveopsController* const liveops : manager->All())
        if ((wanted == "all" || wanted == liveops->Id()) && liveops->State() != LiveopsState::Started)
            co_await Begin(liveops);
    if (wanted != "all" && manager->Find(wanted) == nullptr)
        Log::E(Tag, "There is no live event '{}'.", wanted);
}

Task<> LiveopsTrial::Begin(BaseLiveopsController* liveops)
{
    const auto* const list = _assetBundleManager.LoadAsset<TextAsset>(EpisodeContentManager::ListKey);
    for (const EpisodeMetaData& listed : EpisodeContentManager::ReadList(list->Text)) {
        const std::string bundle = EpisodeContentManager::ToEpisodeBundleName(listed.Id);
        if (!_assetBundleManager.IsBundleLoaded(bundle))
            co_await _assetBundleManager.LoadAssetBundle(bundle);
        const auto& episode =
            *_assetBundleManager.LoadAsset<EpisodeData>(EpisodeData::ToAssetName(listed.Id));
        bool hasBegun = false;
        for (const TileIndex& cell : episode.Cells())
            if (!hasBegun && episode.Tile(cell).Id == liveops->Id())
                hasBegun = liveops->OnTileUnlocked(episode.Tile(cell), 0);
        if (hasBegun) {
            co_await liveops->LoadAssets();
            liveops->OnStarterPopupDismissed();
            co_return;
        }
    }
    Log::E(Tag, "No city has a tile for {}.", liveops->Id());
}

} // namespace game
