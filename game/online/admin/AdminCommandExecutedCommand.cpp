/*
 * Sends the ids and outcomes of admin commands to the game state service, as the JSON body of a
 * single PUT request. A bad answer is only logged, so whoever awaits Execute can't tell it from a
 * good one.
 */
#include "online/admin/AdminCommandExecutedCommand.h"

#include "engine/Log.h"
#include "online/ServerManager.h"

namespace game {

namespace {

struct AdminCommandExecutedRequest {
    std::vector<ExecutedCommand> ExecutedCommands = column("executedCommands");
};

} // namespace

Task<> AdminCommandExecutedCommand::Execute(std::vector<ExecutedCommand> commands)
{
    const HttpResponse answer = co_await _serverManager.Send(
        {.Name = "AdminCommandExecutedRequest",
         .MethodType = HttpMethod::Put,
         .ServicePath = ServerCatalog::GameState,
         .PathEndpoint = "commands",
         .Body = ToJson(AdminCommandExecutedRequest{.ExecutedCommands = std::move(commands)})});
    if (!answer.IsGood())
        Log::E("AdminCommandExecutedCommand",
               "An error occured while trying to submit executed commands to the server!");
}

} // namespace game
