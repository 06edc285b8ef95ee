#pragma once

#include "engine/Forward.h"
#include "engine/container/Inject.h"
#include "engine/tasks/Task.h"

#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
struct HttpResponse;
}

namespace game {

class AdminChanges;
class LogService;
class SceneManager;
class ServerManager;
class UserPrefs;
struct BuildData;
struct ServerAdminCommand;

// Carries out the server's commands, each only once, even if it was rejected. Reports the outcome of each to
// the server, and reports it again if the server repeats the command.
class ServerAdminCommandManager {
public:
    // Reads the commands that came with an answer. Damaged or unknown ones are left out, with a line in the
    // log.
    std::vector<ServerAdminCommand> ParseAdminCommands(const HttpResponse& answer) const;

    // If a new command demands that all scenes are loaded anew, returns the name of the first command, for
    // reports. Otherwise nothing.
    std::optional<std::string_view> FindRebootReason(const std::vector<ServerAdminCommand>& commands) const;

    // Ends when the server has got the logs that it wanted, and heard how each command went.
    Task<> ApplyAdminCommands(std::vector<ServerAdminCommand> commands);

private:
    // How the command went earlier, as the server's code. 0 if it is new.
    int GetOutcome(const ServerAdminCommand& command) const;
    // Carries the command out, unless that was done before, and returns its outcome.
    int Apply(const ServerAdminCommand& command);

    AdminChanges& _changes = inject;
    BuildData& _buildData = inject;
    LogService& _logService = inject;
    SceneManager& _sceneManager = inject;
    ServerManager& _serverManager = inject;
    SignalBus& _bus = inject;
    UserPrefs& _userPrefs = inject;

    // Commands that are being carried out or reported. The server may repeat them until the report has
    // arrived.
    std::set<std::int64_t> _reportedIds;
};

} // namespace game
