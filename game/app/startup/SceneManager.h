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

    // To the map or to a level. The one that is shown already is loaded anew. False, with a line in the log,
    // while scenes are on their way.
    bool TryLoadScene(SceneType scene);

    SceneLoadingState LoadingState() const { return _state; }
    // The one that is shown or loaded, and the one before it.
    SceneType CurrentScene() const { return _currentScene; }
    SceneType LastScene() const { return _lastScene; }
    // Of the scene that lies over the others. Null while there is none.
    BaseSceneController* CurrentTopSceneController() const;

    bool IsRefreshingProgress() const;
    // When the scenes that are on their way have come and the loading view covers them. What still goes on in
    // them has ended without a word then. Afterwards RestartScenes is called.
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
