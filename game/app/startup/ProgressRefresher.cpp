#include "app/startup/ProgressRefresher.h"

#include "app/persistence/DatabaseManager.h"
#include "app/persistence/SessionPersistence.h"
#include "app/startup/SceneManager.h"
#include "engine/Log.h"
#include "engine/SignalBus.h"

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
    if (!_sceneManager.IsRefreshingProgress())
        Launch(RefreshProgress(signal));
}

void ProgressRefresher::OnRestartGame(const RestartGameSignal& signal)
{
    if (!_sceneManager.IsRefreshingProgress())
        Launch(RestartGame(signal));
}

Task<> ProgressRefresher::RefreshProgress(RefreshProgressSignal signal)
{
    Log::W(Tag, std::string(75, '-') + " Refresh Progress!");
    co_await _sceneManager.PrepareForRefreshProgress();
    try {
        if (signal.DeleteAllSaves)
            _databaseManager.RecreateUserDb();
    } catch (const std::exception& error) {
        // The player goes on with the old progress.
        Log::Ex(Tag, error);
    }
    _sceneManager.RestartScenes();
}

Task<> ProgressRefresher::RestartGame(RestartGameSignal signal)
{
    co_await _sceneManager.PrepareForRefreshProgress();
    _sessionPersistence.SetBool(ShouldPreventSendSaveGameOnStartKey, signal.ShouldPreventSendSaveGameOnStart);
    _sceneManager.RestartScenes();
}

} // namespace game
