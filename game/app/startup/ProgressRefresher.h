#pragma once

#include "app/Signals.h"
#include "economy/GameStateModel.h"
#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"
#include "online/admin/ServerAdminCommand.h"

namespace game {

class DatabaseManager;
class GlobalPrefs;
class SceneManager;
class SessionPersistence;

// Replaces the player's progress on RefreshProgressSignal, and reloads all scenes on this signal and on
// RestartGameSignal. Signals that come during a reload are ignored.
//
// A new or deleted progress and RestartGameSignal interrupt the player wherever he is. A refresh for any
// other reason, such as commands of the server, waits for a moment on the map in which nothing has his
// attention.
class ProgressRefresher : public Initializable {
public:
    void Initialize() override;

    // Key in SessionPersistence. If true, the common scene skips login and save at its next start, and resets
    // the value.
    static constexpr std::string_view ShouldPreventSendSaveGameOnStartKey =
        "ShouldPreventSendSaveGameOnStart";
    // Key in SessionPersistence. True from the moment in which the server has replaced the progress until the
    // common scene has asked for its live events.
    static constexpr std::string_view IsProgressNewKey = "IsProgressNew";

private:
    void OnRefreshProgress(const RefreshProgressSignal& signal);
    void OnRestartGame(const RestartGameSignal& signal);

    // Copy of a RefreshProgressSignal, whose pointers are only valid while it is fired.
    struct Replacement {
        std::optional<GameStateModel> GameState;
        std::vector<ServerAdminCommand> AdminCommands;
        bool DeletesAllSaves = false;
    };
    Task<> RefreshProgress(Replacement replacement);
    Task<> RestartGame(RestartGameSignal signal);
    void ReplaceProgress(Replacement replacement);
    // Whether the player is on the map, nothing there has his attention, and no reward is on its way to him.
    bool IsMapIdle() const;

    DatabaseManager& _databaseManager = inject;
    GlobalPrefs& _globalPrefs = inject;
    SceneManager& _sceneManager = inject;
    SessionPersistence& _sessionPersistence = inject;
    SignalBus& _bus = inject;

    // Counts the reloads that were asked for.
    int _lastRefresh = 0;
};

} // namespace game
