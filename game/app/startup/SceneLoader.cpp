/*
 * Opens and closes one scene. Load gets the bundles, opens the template in a child of the parent
 * container and takes the controller through its loading steps; OnSceneReady comes later, and
 * Unload undoes it all. _scene and _controller are set in between, and null tells Unload that
 * there is nothing to close. Errors in Load reach the caller, while those in the steps called
 * through Run are only logged.
 */
#include "app/startup/SceneLoader.h"

#include "app/bundles/AssetBundleManager.h"
#include "app/startup/BaseSceneController.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "engine/scene/Template.h"

namespace game {

// A scene's template, its tag in the log, and the bundles with the template and all that it refers to.
struct SceneLoader::Content {
    std::string Template;
    std::string_view Tag;
    std::vector<std::string> Bundles;

    static const Content& Of(SceneType type);
};

// The contents are static, so a returned reference stays valid. Each type other than Common and
// Meta gets the game scene.
const SceneLoader::Content& SceneLoader::Content::Of(SceneType type)
{
    static const Content common{
        .Template = "common_scene",
        .Tag = "CommonSceneController",
        .Bundles = {"common", "essential_ui", "reward_visual", "essential_sfx", "levels"},
    };
    static const Content meta{
        .Template = "meta_scene",
        .Tag = "MetaController",
        .Bundles = {"meta_common", "meta_common_sfx", "meta_tiles", "feature_icons", "win_streak"},
    };
    static const Content game{
        .Template = "game_scene",
        .Tag = "GameSceneController",
        .Bundles = {"gameplay_common", "gameplay_common_sfx", "gameplay_hud", "boosters", "win_streak"},
    };
    return type == SceneType::Common ? common : type == SceneType::Meta ? meta : game;
}

SceneLoader::SceneLoader(SceneType type) : _content(Content::Of(type)) {}

Task<> SceneLoader::Load(Container* parent)
{
    co_await LoadBundles();
    const Template* scene = _assetBundleManager.LoadAsset<Template>(_content.Template);
    // Checked before AddChild, so a missing template leaves no empty container behind.
    if (scene == nullptr)
        throw std::runtime_error(_content.Template + " can't be loaded.");
    _scene = &parent->AddChild(_content.Template);
    scene->Open(*_scene);
    _controller = &_scene->Get<BaseSceneController>();
    // Fired before the first step, so listeners get a controller whose scene is still loading.
    _bus.Fire(TopSceneChangedSignal{_controller});

    Log::I(_content.Tag, "BeforeLoad");
    _controller->BeforeLoad();
    Log::I(_content.Tag, "Load");
    co_await _controller->Load();
    Log::I(_content.Tag, "OnLoaded");
    co_await _controller->OnLoaded();
}

void SceneLoader::OnSceneReady()
{
    Run("OnSceneReady", &BaseSceneController::OnSceneReady);
}

Task<> SceneLoader::Unload(Bundles bundles)
{
    // Also copes with a Load that failed halfway: what wasn't opened is skipped, and the bundles
    // can still be freed.
    if (_controller != nullptr) {
        Run("BeforeUnload", &BaseSceneController::BeforeUnload);
        Run("Unload", &BaseSceneController::Unload);
    }
    if (_scene != nullptr) {
        _scene->Close();
        // The scene uses what is in the bundles, so they may go only when its container has closed
        // completely.
        co_await _scene->Closed();
        Log::I(_content.Tag, "OnUnloaded");
    }
    _controller = nullptr;
    _scene = nullptr;
    if (bundles == Bundles::Free)
        UnloadBundles();
}

Task<> SceneLoader::LoadBundles()
{
    // All missing bundles start to load before the first is awaited, so they can load side by
    // side. One may be there already: win_streak is listed for both the map and the levels.
    std::vector<std::pair<std::string, Task<bool>>> loads;
    for (const std::string& bundle : _content.Bundles)
        if (!_assetBundleManager.IsBundleLoaded(bundle))
            loads.emplace_back(bundle, _assetBundleManager.LoadAssetBundle(bundle));
    for (const auto& [bundle, load] : loads)
        if (!co_await load)
            throw std::runtime_error(_content.Template + " lacks the bundle " + bundle + ".");
}

void SceneLoader::UnloadBundles()
{
    for (const std::string& bundle : _content.Bundles)
        _assetBundleManager.UnloadAssetBundle(bundle);
}

// Keeps an error in one step from stopping the others: if BeforeUnload throws, Unload still runs
// and the container still closes.
void SceneLoader::Run(std::string_view name, void (BaseSceneController::*step)())
{
    Log::I(_content.Tag, name);
    try {
        (_controller->*step)();
    } catch (const std::exception& error) {
        Log::Ex(_content.Tag, error);
    }
}

} // namespace game
