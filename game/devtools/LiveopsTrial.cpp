/*
 * Begins live events on request, without their tiles being built on the map. Initialize listens
 * for the first scene on top only if the option is given, and the signal then launches the
 * coroutine Begin. That waits until the manager has loaded, collects the data of all listed
 * episodes, and passes each wanted event a tile of its own from them. Assets are loaded only after
 * all events have begun.
 */
#include "devtools/LiveopsTrial.h"

#include "app/Signals.h"
#include "app/bundles/AssetBundleManager.h"
#include "app/startup/BaseSceneController.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "engine/runtime/Options.h"
#include "liveops/LiveopsManager.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/EpisodeData.h"

namespace game {

namespace {

constexpr std::string_view LiveopsTrialTag = "LiveopsTrial";

} // namespace

void LiveopsTrial::Initialize()
{
    if (_options != nullptr && _options->Find("--liveops") != nullptr)
        _bus.Subscribe(this, &LiveopsTrial::OnTopSceneChanged);
}

// The first scene on top is the common scene, which has the LiveopsManager.
void LiveopsTrial::OnTopSceneChanged(const TopSceneChangedSignal& signal)
{
    // Once is enough: without this, every later change of scene would launch Begin again. The
    // options need no check for null here, as Initialize subscribes only if `--liveops` is found.
    _bus.Unsubscribe(this);
    Launch(Begin(signal.CurrentTopScene->Find<LiveopsManager>(), *_options->Find("--liveops")));
}

// `wanted` is taken by value because the coroutine still needs it after its waits, when the
// caller's string may be gone. An unknown id is logged and then matches no event below.
Task<> LiveopsTrial::Begin(LiveopsManager* manager, std::string wanted)
{
    if (wanted != "all" && manager->Find(wanted) == nullptr)
        Log::E(LiveopsTrialTag, "There is no live event '{}'.", wanted);

    co_await Until([manager] { return manager->IsLoaded(); });
    std::vector<const EpisodeData*> episodes;
    const auto* const list = _assetBundleManager.LoadAsset<TextAsset>(EpisodeContentManager::ListKey);
    for (const EpisodeMetaData& listed : EpisodeContentManager::ReadList(list->Text)) {
        const std::string bundle = EpisodeContentManager::ToEpisodeBundleName(listed.Id);
        // The episode's asset comes out of its bundle, so the bundle has to be loaded first.
        if (!_assetBundleManager.IsBundleLoaded(bundle))
            co_await _assetBundleManager.LoadAssetBundle(bundle);
        episodes.push_back(_assetBundleManager.LoadAsset<EpisodeData>(EpisodeData::ToAssetName(listed.Id)));
    }

    std::vector<BaseLiveopsController*> begun;
    // Begin stands last in the condition because it changes the event: it must run only for events
    // that are wanted and haven't started.
    for (BaseLiveopsController* const liveops : manager->All())
        if ((wanted == "all" || wanted == liveops->Id()) && liveops->State() != LiveopsState::Started &&
            Begin(*liveops, episodes))
            begun.push_back(liveops);
    // A level that has begun meanwhile hasn't promised tokens to these events yet.
    manager->PromiseLevelWin();
    for (BaseLiveopsController* const liveops : begun) {
        co_await liveops->LoadAssets();
        liveops->OnStarterPopupDismissed();
    }
}

bool LiveopsTrial::Begin(BaseLiveopsController& liveops, const std::vector<const EpisodeData*>& episodes)
{
    // The first matching tile decides. If the event declines it, the result is false, and no other
    // city is tried.
    for (const EpisodeData* const episode : episodes)
        for (const TileIndex& cell : episode->Cells())
            if (const EpisodeTile& tile = episode->Tile(cell); tile.Id == liveops.Id())
                return liveops.OnTileUnlocked(tile, 0);
    Log::E(LiveopsTrialTag, "No city has a tile for {}.", liveops.Id());
    return false;
}

} // namespace game
