#pragma once

#include "app/Signals.h"
#include "economy/GameStateModel.h"
#include "engine/Forward.h"
#include "engine/Hooks.h"
#include "engine/Inject.h"
#include "engine/Task.h"
#include "online/admin/ServerAdminCommand.h"

namespace game {

class DatabaseManager;
class GlobalPrefs;
class SceneManager;
class SessionPersistence;

// Loads all scenes anew when the player's progress has become another one, or when somebody asks for it. The
// program goes on meanwhile. Who asks while that is under way is not heard.
class ProgressRefresher : public Initializable {
public:
    void Initialize() override;

    // Whether the server isn't to be told the progress at the next start of the common scene. It is asked
    // once.
    static constexpr std::string_view ShouldPreventSendSaveGameOnStartKey =
        "ShouldPreventSendSaveGameOnStart";

private:
    void OnRefreshProgress(const RefreshProgressSignal& signal);
    void OnRestartGame(const RestartGameSignal& signal);

    // What takes the place of the player's progress, and what is changed in it.
    struct Replacement {
        std::optional<GameStateModel> GameState;
        std::vector<ServerAdminCommand> AdminCommands;
        bool DeletesAllSaves = false;
    };
    Task<> RefreshProgress(Replacement replacement);
    Task<> RestartGame(RestartGameSignal signal);
    void ReplaceProgress(const Replacement& replacement);

    DatabaseManager& _databaseManager = inject;
    GlobalPrefs& _globalPrefs = inject;
    SceneManager& _sceneManager = inject;
    SessionPersistence& _sessionPersistence = inject;
    SignalBus& _bus = inject;
};

} // namespace game
