/*
 * Runs scene changes as coroutines, with _isLoading turning further requests away until the
 * loading view has gone. LoadAllScenes builds the common scene and then calls Switch for the first
 * played one. SwitchOrRestart calls Switch alone and falls back to LoadAllScenes when that throws.
 * A refresh has two halves, PrepareForRefreshProgress and then LoadAllScenes, and the state
 * RefreshingProgress bars requests between them.
 */
#include "app/startup/SceneManager.h"

#include "app/startup/BaseSceneController.h"
#include "app/startup/Shortcut.h"
#include "app/time/AwaitAndTimersStopper.h"
#include "app/views/InitialLoadingView.h"
#include "app/views/SceneTransitionView.h"
#include "economy/CommonModel.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "engine/text/Localization.h"

namespace game {

void SceneManager::Initialize()
{
    _localization.SetLanguage("english");
    Launch(LoadAllScenes());
}

bool SceneManager::TryLoadScene(SceneType scene)
{
    if (!IsAbleToLoadScene())
        return false;
    if (scene != SceneType::Game && scene != SceneType::Meta) {
        Log::E(fmt::format("You don't have access to load scene type {}.", NameOf(scene)));
        return false;
    }
    Launch(SwitchOrRestart(scene));
    return true;
}

BaseSceneController* SceneManager::CurrentTopSceneController() const
{
    // The played scenes are asked first, because the common scene stays loaded beneath them and
    // would otherwise hide them.
    for (const SceneLoader* scene : {&_game, &_meta})
        if (scene->Controller() != nullptr)
            return scene->Controller();
    return _common.Controller();
}

bool SceneManager::IsRefreshingProgress() const
{
    return _isPreparingForRefresh || _state == SceneLoadingState::RefreshingProgress;
}

bool SceneManager::IsAbleToLoadScene() const
{
    // Checked first: while a refresh waits for a running change both conditions hold, and the log
    // then names the refresh.
    if (IsRefreshingProgress())
        Log::E("Can't load scene while RefreshProgress is in progress.");
    else if (_isLoading)
        Log::E("Can't load scene while another loading to scene in progress.");
    else
        return true;
    return false;
}

Task<> SceneManager::PrepareForRefreshProgress()
{
    // Bars new requests while the running change ends. The state takes over below without a
    // co_await in between, so IsRefreshingProgress stays true throughout.
    _isPreparingForRefresh = true;
    co_await Until([this] { return !_isLoading; }, Phase::EndOfUpdate);
    _isPreparingForRefresh = false;
    ChangeState(SceneLoadingState::RefreshingProgress);
    co_await _initialLoadingView.Show();
    _awaitAndTimersStopper.StopAll(*_common.Scene());
    // Map and level close before the progress is replaced: what they still write belongs to the old one.
    co_await UnloadPlayedScenes();
}

Task<> SceneManager::LoadAllScenes()
{
    _isLoading = true;
    for (;;) {
        try {
            co_await _initialLoadingView.Show();
            co_await _sceneTransitionView.Hide(LoadingView::Fading::Off);
            co_await UnloadPlayedScenes();
            // Goes after the played scenes, whose containers are children of its own. Its bundles
            // stay because the next line loads it again.
            co_await _common.Unload(SceneLoader::Bundles::Keep);
            co_await LoadCommonScene();
            co_await Switch(ChooseFirstScene());
            co_return;
        } catch (const std::exception& error) {
            Log::Ex("SceneManager", error);
        }
        // Stands outside the handler because co_await isn't allowed in a catch block. The next
        // round first unloads what the failed one left.
        co_await _initialLoadingView.AskToTryAgain();
    }
}

SceneType SceneManager::ChooseFirstScene()
{
    // A newcomer plays before he sees anything else.
    const bool isNew = _common.Scene()->Get<CommonModel>().CurrentLevelIndex() == 1;
    // Has a line of its own so that the shortcut is asked for a newcomer, too; inside the || below
    // the call would be skipped.
    const bool isTaken = _shortcut != nullptr && _shortcut->TakeToLevel();
    return isNew || isTaken ? SceneType::Game : SceneType::Meta;
}

Task<> SceneManager::UnloadPlayedScenes()
{
    co_await _game.Unload(SceneLoader::Bundles::Free);
    co_await _meta.Unload(SceneLoader::Bundles::Free);
}

Task<> SceneManager::LoadCommonScene()
{
    ChangeState(SceneLoadingState::InitialLoadingStarted);
    ChangeScene(SceneType::SceneLoader, SceneType::Common);
    co_await _common.Load(&_container);
    OnSceneShown(_common);
}

Task<> SceneManager::SwitchOrRestart(SceneType scene)
{
    _isLoading = true;
    try {
        co_await Switch(scene);
        co_return;
    } catch (const std::exception& error) {
        Log::Ex("SceneManager", error);
    }
    co_await LoadAllScenes();
}

Task<> SceneManager::Switch(SceneType scene)
{
    _nextScene = scene;
    const SceneType last = _currentScene;
    // After the common scene the initial view is already up, shown by LoadAllScenes, so Switch
    // only has to hide it.
    LoadingView& view = last == SceneType::Common ? static_cast<LoadingView&>(_initialLoadingView)
                                                  : static_cast<LoadingView&>(_sceneTransitionView);
    const bool isGame = scene == SceneType::Game;
    ChangeState(isGame ? SceneLoadingState::LoadingToGame : SceneLoadingState::LoadingToMeta);
    if (last != SceneType::Common) {
        const bool isNextEpisode = last == SceneType::Meta && scene == SceneType::Meta;
        co_await view.Show(isNextEpisode ? LoadingView::Fading::Off : LoadingView::Fading::On);
        // LoaderOf takes anything but Game for the map, hence the check for Common above. Game to
        // Game keeps the bundles for the reload, Game to Meta frees them.
        co_await LoaderOf(last).Unload(last == scene ? SceneLoader::Bundles::Keep
                                                     : SceneLoader::Bundles::Free);
    }
    ChangeScene(last, scene);
    co_await LoaderOf(scene).Load(_common.Scene());
    co_await view.BeSeen();
    // From here the state says InGame or InMeta while the view is still going. _isLoading stays
    // true until it has gone, so requests are still refused.
    ChangeState(isGame ? SceneLoadingState::InGame : SceneLoadingState::InMeta);
    co_await view.Hide();
    _isLoading = false;
    OnSceneShown(LoaderOf(scene));
    _sceneTransitionView.Prepare();
}

void SceneManager::ChangeState(SceneLoadingState state)
{
    Log::I(NameOf(state));
    _state = state;
}

void SceneManager::ChangeScene(SceneType last, SceneType current)
{
    _lastScene = last;
    _currentScene = current;
    Log::I(fmt::format("Scene change: FROM: {} >>>>>>> TO: {}", NameOf(last), NameOf(current)));
}

void SceneManager::OnSceneShown(SceneLoader& scene)
{
    // An exception of a listener must not keep the scene from its OnSceneReady.
    try {
        _bus.Fire(SceneChangedSignal{.Prev = _lastScene, .Next = _currentScene});
    } catch (const std::exception& error) {
        Log::Ex("SceneManager", error);
    }
    scene.OnSceneReady();
}

} // namespace game
