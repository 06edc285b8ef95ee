#pragma once

#include "app/Signals.h"
#include "engine/Forward.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

namespace game {

class AssetBundleManager;
class BaseSceneController;

// Loads and unloads one of the scenes: its bundles, its container and its controller.
class SceneLoader {
public:
    explicit SceneLoader(SceneType type);

    // Loads the scene into a child container of `parent`. If this throws, call Unload before the next Load.
    Task<> Load(Container* parent);
    void OnSceneReady();

    // The task ends when the scene's container is gone. Bundles::Keep leaves the scene's bundles loaded, for
    // a faster next load.
    enum class Bundles { Free, Keep };
    Task<> Unload(Bundles bundles);

    // Null while there is no scene.
    BaseSceneController* Controller() const { return _controller; }
    Container* Scene() const { return _scene; }

private:
    struct Content;

    Task<> LoadBundles();
    void UnloadBundles();
    // Calls a step of the controller. An exception is logged, so that the next step still runs.
    void Run(std::string_view name, void (BaseSceneController::*step)());

    AssetBundleManager& _assetBundleManager = inject;
    SignalBus& _bus = inject;

    const Content& _content;
    Container* _scene = nullptr;
    BaseSceneController* _controller = nullptr;
};

} // namespace game
