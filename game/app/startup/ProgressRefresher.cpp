/*
 * Turns refresh and restart signals into a reload of all scenes. A refresh is copied, may wait for
 * an idle map, and replaces the progress between PrepareForRefreshProgress and RestartScenes; a
 * restart takes the same way without the wait and the replacement. Flags in SessionPersistence
 * outlive the reload and tell the next common scene what has happened.
 */
#include "app/startup/ProgressRefresher.h"

#include "app/persistence/DatabaseManager.h"
#include "app/persistence/SessionPersistence.h"
#include "app/startup/BaseSceneController.h"
#include "app/startup/SceneManager.h"
#include "economy/GameStateImporter.h"
#include "economy/RewardManager.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "meta/map/episodes/EpisodeLoader.h"
#include "online/admin/ServerAdminCommandManager.h"
#include "ui/attention/AttentionManager.h"

namespace game {

namespace {

// The common scene's own steps are logged under the same tag.
constexpr std::string_view ProgressRefresherTag = "CommonSceneController";

} // namespace

void ProgressRefresher::Initialize()
{
    _bus.Subscribe(this, &ProgressRefresher::OnRefreshProgress);
    _bus.Subscribe(this, &ProgressRefresher::OnRestartGame);
}

void ProgressRefresher::OnRefreshProgress(const RefreshProgressSignal& signal)
{
    // From now on the progress is lost, also if the game is killed or a reload has begun already.
    if (signal.DeleteAllSaves) {
        EpisodeLoader::DeleteAllCreatedBeforeFlags(_globalPrefs);
        _databaseManager.CondemnUserDb();
    }
    // A reload that has begun takes no second request. If it hasn't replaced the progress yet, it
    // will still notice that the database was condemned above.
    if (_sceneManager.IsRefreshingProgress())
        return;
    Replacement replacement{.DeletesAllSaves = signal.DeleteAllSaves};
    if (signal.GameState != nullptr)
        replacement.GameState = *signal.GameState;
    if (signal.AdminCommands != nullptr)
        replacement.AdminCommands = *signal.AdminCommands;
    Launch(RefreshProgress(std::move(replacement)));
}

void ProgressRefresher::OnRestartGame(const RestartGameSignal& signal)
{
    if (!_sceneManager.IsRefreshingProgress())
        Launch(RestartGame(signal));
}

Task<> ProgressRefresher::RefreshProgress(Replacement replacement)
{
    // If refreshes 1 and 2 both wait, _lastRefresh is 2: the first finds another number and ends,
    // the second goes on.
    const int number = ++_lastRefresh;
    // A new game state or a condemned database doesn't wait. If the database is condemned during
    // the wait, the signal for it starts a refresh with a higher number, which ends this one.
    if (!replacement.GameState && !_databaseManager.IsUserDbCondemned())
        co_await Until([&] { return number != _lastRefresh || IsMapIdle(); });
    // What was demanded later contains all that is still to be done.
    if (number != _lastRefresh || _sceneManager.IsRefreshingProgress())
        co_return;

    Log::W(ProgressRefresherTag, std::string(75, '-') + " Refresh Progress!");
    co_await _sceneManager.PrepareForRefreshProgress();
    try {
        ReplaceProgress(std::move(replacement));
    } catch (const std::exception& error) {
        // The player goes on with the old progress.
        Log::Ex(ProgressRefresherTag, error);
    }
    // Also reached after an error, since the reload is already prepared and has to be completed.
    _sceneManager.RestartScenes();
}

bool ProgressRefresher::IsMapIdle() const
{
    // Has to come first: Find gives null where a scene has no such service, and the results below
    // are used at once.
    if (_sceneManager.IsInLevel() || _sceneManager.IsLoading())
        return false;
    const BaseSceneController& scene = *_sceneManager.CurrentTopSceneController();
    return scene.Find<AttentionManager>()->IsIdle(AttentionLayers::Home) &&
           !scene.Find<RewardManager>()->HasUnclaimed();
}

void ProgressRefresher::ReplaceProgress(Replacement replacement)
{
    const bool isCondemned = _databaseManager.IsUserDbCondemned();
    // The player was detached while the replacement waited, so it belongs to the old account.
    if (isCondemned && !replacement.DeletesAllSaves)
        replacement = {};
    const BaseSceneController& scene = *_sceneManager.CurrentTopSceneController();
    const bool isImported =
        replacement.GameState && scene.Find<GameStateImporter>()->Import(*replacement.GameState);
    // Written in either case, so that no value from an earlier reload remains. Only after an
    // import does the common scene wait for the live events.
    _sessionPersistence.SetBool(IsProgressNewKey, isImported);
    // An import takes the place of the condemned progress, so only without one is the database
    // recreated. A refresh with neither, such as one for admin commands alone, keeps the progress.
    if (isCondemned && !isImported)
        _databaseManager.RecreateUserDb();
    if (isCondemned || isImported)
        EpisodeLoader::DeleteAllCreatedBeforeFlags(_globalPrefs);
    Launch(scene.Find<ServerAdminCommandManager>()->ApplyAdminCommands(std::move(replacement.AdminCommands)));
}

// Takes the signal by value, because it is read after the co_await, when the fired one may be
// gone.
Task<> ProgressRefresher::RestartGame(RestartGameSignal signal)
{
    co_await _sceneManager.PrepareForRefreshProgress();
    // Must be set before the restart, as the new common scene reads and resets it while it loads.
    _sessionPersistence.SetBool(ShouldPreventSendSaveGameOnStartKey, signal.ShouldPreventSendSaveGameOnStart);
    _sceneManager.RestartScenes();
}

} // namespace game
