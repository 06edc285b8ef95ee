#include "app/startup/ProgressRefresher.h"

#include "app/persistence/DatabaseManager.h"
#include "app/persistence/Prefs.h"
#include "app/persistence/SessionPersistence.h"
#include "app/startup/BaseSceneController.h"
#include "app/startup/SceneManager.h"
#include "economy/GameStateImporter.h"
#include "engine/Log.h"
#include "engine/SignalBus.h"
#include "meta/map/episodes/EpisodeLoader.h"

namespace game {

namespace {

constexpr std::string_view Tag = "ProgressRefresher";

} // namespace

void ProgressRefresher::Initialize()
{
    _bus.Subscribe(this, &ProgressRefresher::OnRefreshProgress);
    _bus.Subscribe(this, &ProgressRefresher::OnRestartGame);
}

void ProgressRefresher::OnRefreshProgress(const RefreshProgressSignal& signal)
{
    if (_sceneManager.IsRefreshingProgress())
        return;
    std::optional<GameStateModel> gameState;
    if (signal.GameState != nullptr)
        gameState = *signal.GameState;
    Launch(RefreshProgress(std::move(gameState), signal.DeleteAllSaves));
}

void ProgressRefresher::OnRestartGame(const RestartGameSignal& signal)
{
    if (!_sceneManager.IsRefreshingProgress())
        Launch(RestartGame(signal));
}

Task<> ProgressRefresher::RefreshProgress(std::optional<GameStateModel> gameState, bool deleteAllSaves)
{
    Log::W(Tag, std::string(75, '-') + " Refresh Progress!");
    co_await _sceneManager.PrepareForRefreshProgress();
    try {
        ReplaceProgress(gameState, deleteAllSaves);
    } catch (const std::exception& error) {
        // The player goes on with the old progress.
        Log::Ex(Tag, error);
    }
    _sceneManager.RestartScenes();
}

void ProgressRefresher::ReplaceProgress(const std::optional<GameStateModel>& gameState, bool deleteAllSaves)
{
    const BaseSceneController& scene = *_sceneManager.CurrentTopSceneController();
    const bool isImported = gameState && scene.Find<GameStateImporter>()->Import(*gameState);
    if (deleteAllSaves && !isImported)
        _databaseManager.RecreateUserDb();
    if (deleteAllSaves || isImported)
        EpisodeLoader::DeleteAllCreatedBeforeFlags(_globalPrefs);
}

Task<> ProgressRefresher::RestartGame(RestartGameSignal signal)
{
    co_await _sceneManager.PrepareForRefreshProgress();
    _sessionPersistence.SetBool(ShouldPreventSendSaveGameOnStartKey, signal.ShouldPreventSendSaveGameOnStart);
    _sceneManager.RestartScenes();
}

} // namespace game
