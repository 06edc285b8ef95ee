#pragma once

#include "app/startup/SceneLoader.h"
#include "engine/container/Hooks.h"

namespace game {

class AwaitAndTimersStopper;
class InitialLoadingView;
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

// Switches between scenes behind a loading view. The common scene is the parent of the two that are played:
// the map (the meta scene) and the levels (the game scene). If a scene can't be loaded, all scenes are
// reloaded.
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
    // Whether the player is in a level or on the way into one.
    bool IsInLevel() const { return _nextScene == SceneType::Game; }
    // True from the request for a scene until the loading view has gone.
    bool IsLoading() const { return _isLoading; }
    // The controller of the map or the level scene, or of the common scene while neither is loaded. Null
    // while there is no scene.
    BaseSceneController* CurrentTopSceneController() const;

    bool IsRefreshingProgress() const;
    // The task ends when the loading view covers everything, the map or the level has gone, and the tasks of
    // the common scene have been stopped. Whoever calls this calls RestartScenes afterwards.
    Task<> PrepareForRefreshProgress();
    void RestartScenes() { Launch(LoadAllScenes()); }

private:
    // Loads the common scene, then the map or a level. If that fails, the player can try again until it
    // succeeds.
    Task<> LoadAllScenes();
    SceneType ChooseFirstScene();
    Task<> UnloadPlayedScenes();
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
    // The scene that is shown when nothing is being loaded any more.
    SceneType _nextScene = SceneType::SceneLoader;
    bool _isLoading = false;
    bool _isPreparingForRefresh = false;
};

} // namespace game
