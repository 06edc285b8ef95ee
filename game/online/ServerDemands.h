#pragma once

#include "engine/Forward.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

#include <string_view>
#include <vector>

namespace engine {
struct HttpResponse;
}

namespace game {

using namespace engine;

class DatabaseManager;
class GameStateImporter;
class PopupManager;
class ServerAdminCommandManager;
class ServerManager;
class ServerStatusCodeHandler;
struct BuildData;
struct GameStateModel;
struct ServerAdminCommand;

// What the server may demand with the answer to any request: that the player goes on with the progress of
// another device, or that an administrator's commands change his own.
class ServerDemands {
public:
    // Does or begins what the answer demands. True when all scenes will be loaded anew.
    Task<bool> TryProcessRefreshProgressAndAdminCommands(HttpResponse answer, ServerStatusCodeHandler code);
    // Whether the server's progress is about to replace the player's.
    bool WillReplaceProgress() const { return _refresh == Refresh::Progress; }

private:
    bool TryRefreshProgress(const HttpResponse& answer, std::string_view reason,
                            const std::vector<ServerAdminCommand>& commands);
    void RefreshProgress(std::string_view reason, const GameStateModel* state,
                         const std::vector<ServerAdminCommand>& commands);
    Task<> AskForUpdate();

    BuildData& _buildData = inject;
    DatabaseManager& _databaseManager = inject;
    Device& _device = inject;
    GameStateImporter& _gameStateImporter = inject;
    PopupManager& _popupManager = inject;
    ServerAdminCommandManager& _adminCommandManager = inject;
    ServerManager& _serverManager = inject;
    SignalBus& _bus = inject;

    // The reload that the server has demanded so far. A new progress is also taken after commands, since only
    // commands wait until nothing on the map has the player's attention. Never reset: new scenes get new
    // ServerDemands.
    enum class Refresh { None, Commands, Progress };
    Refresh _refresh = Refresh::None;
    // Whether the player has been asked to get the newest version of the game.
    enum class UpdateQuestion { NotAsked, Open, Answered };
    UpdateQuestion _updateQuestion = UpdateQuestion::NotAsked;
};

} // namespace game
