#pragma once

#include "app/Signals.h"
#include "engine/Forward.h"
#include "engine/Inject.h"
#include "engine/Task.h"

namespace game {

class AssetBundleManager;
class BaseSceneController;
class InitialLoadingView;

// Brings one of the scenes and takes it away again: its bundles, its container with all that is in it, and
// the steps of its controller.
class SceneLoader {
public:
    explicit SceneLoader(SceneType type);

    // Below the container of another scene. Throws what goes wrong; then it has to be unloaded, too.
    Task<> Load(Container* parent);
    void OnSceneReady();

    // When nothing of it is left. Bundles that are kept make its next load faster.
    enum class Bundles { Free, Keep };
    Task<> Unload(Bundles bundles);

    // Null while there is no scene.
    BaseSceneController* Controller() const { return _controller; }
    Container* Scene() const { return _scene; }

private:
    struct Content;

    Task<> LoadBundles();
    void UnloadBundles();
    // The others still have their turn when one of them fails.
    void Run(std::string_view name, void (BaseSceneController::*step)());

    AssetBundleManager& _assetBundleManager = inject;
    InitialLoadingView& _initialLoadingView = inject;
    SignalBus& _bus = inject;

    const Content& _content;
    Container* _scene = nullptr;
    BaseSceneController* _controller = nullptr;
};

} // namespace game
