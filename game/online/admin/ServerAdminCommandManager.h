#pragma once

#include "engine/Forward.h"
#include "engine/Inject.h"
#include "engine/Task.h"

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
class ServerManager;
class UserPrefs;
struct BuildData;
struct ExecutedCommand;
struct ServerAdminCommand;

// Does what the server commands: each command once, whatever comes of it. The server hears how each went, and
// hears the same again if it sends one again.
class ServerAdminCommandManager {
public:
    // Those that come with an answer. What can't be read is left out, with a line in the log.
    std::vector<ServerAdminCommand> ParseAdminCommands(const HttpResponse& answer) const;

    // The name of the first command. Nothing where they change nothing that the player sees, as those that
    // were done before.
    std::optional<std::string_view> FindRebootReason(const std::vector<ServerAdminCommand>& commands) const;

    void ApplyAdminCommands(const std::vector<ServerAdminCommand>& commands);

private:
    // 0 for a new one.
    int GetOutcome(const ServerAdminCommand& command) const;
    // Its new one.
    int Apply(const ServerAdminCommand& command);
    Task<> Report(std::vector<ExecutedCommand> commands);

    AdminChanges& _changes = inject;
    BuildData& _buildData = inject;
    ServerManager& _serverManager = inject;
    SignalBus& _bus = inject;
    UserPrefs& _userPrefs = inject;

    // Until the server has heard of them, it may send them with each answer.
    std::set<std::int64_t> _reportedIds;
};

} // namespace game
