#pragma once

#include "app/startup/SceneLoader.h"
#include "engine/Hooks.h"

namespace game {

class AwaitAndTimersStopper;
class InitialLoadingView;
class LoadingView;
class SceneTransitionView;
class Shortcut;

enum class SceneLoadingState {
    InitialLoadingStarted,
    LoadingToMeta,
    InMeta,
    LoadingToGame,
    InGame,
    RefreshingProgress
};

// Leads from scene to scene, each time behind a loading view. The common scene stays below the two that are
// played: the map (the meta scene) and the levels (the game scene). What goes wrong on the way is logged, and
// all scenes are loaded anew.
class SceneManager : public Initializable {
public:
    void Initialize() override;

    // Leads to the map or to a level. Loading the scene that is already shown reloads it. False, with a line
    // in the log, while another scene is being loaded.
    bool TryLoadScene(SceneType scene);

    SceneLoadingState LoadingState() const { return _state; }
    // The scene that is shown or being loaded, and the scene before it.
    SceneType CurrentScene() const { return _currentScene; }
    SceneType LastScene() const { return _lastScene; }
    // The controller of the scene that lies over the others. Null while there is no scene.
    BaseSceneController* CurrentTopSceneController() const;

    bool IsRefreshingProgress() const;
    // The task ends when no scene is being loaded any more, the loading view covers all of them, and their
    // own tasks have been stopped. Whoever calls this calls RestartScenes afterwards.
    Task<> PrepareForRefreshProgress();
    void RestartScenes() { Launch(LoadAllScenes()); }

private:
    // Until there is one that can be played.
    Task<> LoadAllScenes();
    SceneType ChooseFirstScene();
    Task<> UnloadAllScenes();
    Task<> LoadCommonScene();
    Task<> SwitchOrRestart(SceneType scene);
    Task<> Switch(SceneType scene);

    SceneLoader& LoaderOf(SceneType scene) { return scene == SceneType::Game ? _game : _meta; }
    bool IsAbleToLoadScene() const;
    void ChangeState(SceneLoadingState state);
    void ChangeScene(SceneType last, SceneType current);
    void OnSceneShown(SceneLoader& scene);

    AwaitAndTimersStopper& _awaitAndTimersStopper = inject;
    Container& _container = inject;
    InitialLoadingView& _initialLoadingView = inject;
    Localization& _localization = inject;
    SceneTransitionView& _sceneTransitionView = inject;
    Shortcut* _shortcut = inject;
    SignalBus& _bus = inject;

    SceneLoader _game{SceneType::Game};
    SceneLoader _meta{SceneType::Meta};
    SceneLoader _common{SceneType::Common};

    SceneLoadingState _state = SceneLoadingState::InitialLoadingStarted;
    SceneType _currentScene = SceneType::SceneLoader;
    SceneType _lastScene = SceneType::SceneLoader;
    // Until the loading view is gone.
    bool _isLoading = false;
    bool _isPreparingForRefresh = false;
};

} // namespace game
