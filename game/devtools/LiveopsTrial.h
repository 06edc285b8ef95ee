#pragma once

#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

#include <string>
#include <vector>

namespace engine {
struct Options;
}

namespace game {

using namespace engine;

class AssetBundleManager;
class BaseLiveopsController;
class LiveopsManager;
struct EpisodeData;
struct TopSceneChangedSignal;

// Lets developers try live events: with `./play --liveops rocket_collect` that event has begun when the game
// starts, as if its tile had just been built, and with `--liveops all` every event has. In levels F7 wins.
class LiveopsTrial : public Initializable {
public:
    void Initialize() override;

    // `wanted` is the id of an event, or "all".
    Task<> Begin(LiveopsManager* manager, std::string wanted);

private:
    void OnTopSceneChanged(const TopSceneChangedSignal& signal);
    // Uses the tile of the first city that has one.
    bool Begin(BaseLiveopsController& liveops, const std::vector<const EpisodeData*>& episodes);

    AssetBundleManager& _assetBundleManager = inject;
    // Null in tools.
    Options* _options = inject;
    SignalBus& _bus = inject;
};

} // namespace game
