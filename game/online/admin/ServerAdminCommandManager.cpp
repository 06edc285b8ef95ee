/*
 * Takes admin commands out of a server answer, applies them and tells the server how they went.
 * ParseAdminCommands keeps only types that AdminChanges::Find knows, which is why the later
 * methods use the result of Find without a test for null. FindRebootReason has to be asked before
 * ApplyAdminCommands, because applying stores the outcomes by which a command is no longer new.
 * These outcomes are kept in the user's prefs under the command's id.
 */
#include "online/admin/ServerAdminCommandManager.h"

#include "app/BuildData.h"
#include "app/logging/LogService.h"
#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "engine/data/Json.h"
#include "engine/net/HttpClient.h"
#include "online/ServerManager.h"
#include "online/admin/AdminChanges.h"
#include "online/admin/AdminCommandExecutedCommand.h"
#include "online/admin/ServerAdminCommand.h"

#include <algorithm>
#include <charconv>

namespace game {

namespace {

constexpr std::string_view ServerAdminCommandManagerTag = "ServerAdminCommandManager";

// These codes are stored in the prefs as well as sent. Neither may be 0, which GetOutcome returns
// for a new command.
constexpr int AdminCommandAppliedId = 2;
constexpr int AdminCommandRejectedId = 3;

// The outcome of command 42 is kept under "executedCommand_42". With another format the earlier
// outcomes wouldn't be found, and a repeated command would be applied again.
std::string OutcomeKey(const ServerAdminCommand& command)
{
    return fmt::format("executedCommand_{}", command.Id);
}

// Reads numbers that are separated by commas. Nothing if a part isn't a number.
std::optional<std::vector<int>> SplitTypes(std::string_view text)
{
    std::vector<int> types;
    // The comparison includes the size so that an empty part after a last comma is looked at too.
    // "0, 5" gives 0 and 5, but "1,2," is refused as a whole.
    for (std::size_t begin = 0; begin <= text.size();) {
        const std::size_t end = std::min(text.find(',', begin), text.size());
        std::string_view part = text.substr(begin, end - begin);
        part.remove_prefix(std::min(part.find_first_not_of(' '), part.size()));
        const auto [stop, error] =
            std::from_chars(part.data(), part.data() + part.size(), types.emplace_back());
        // Only spaces may follow the number: "7 " passes, "7x" doesn't.
        if (error != std::errc() ||
            part.find_first_not_of(' ', static_cast<std::size_t>(stop - part.data())) != part.npos)
            return std::nullopt;
        begin = end + 1;
    }
    return types;
}

struct CommandsResponse {
    std::vector<JsonText> Commands = column("commands");
};

} // namespace

std::vector<ServerAdminCommand>
ServerAdminCommandManager::ParseAdminCommands(const HttpResponse& answer) const
{
    const std::string* const header = answer.Header(ServerCatalog::CommandsHeader);
    if (header == nullptr || header->empty())
        return {};
    const std::optional<std::vector<int>> types = SplitTypes(*header);
    if (!types) {
        Log::E(ServerAdminCommandManagerTag, "An error encountered while trying to split admin commands: {}",
               *header);
        return {};
    }
    // The commands stay text at this stage and are parsed one by one below, so a command with a
    // damaged field doesn't spoil the others.
    const auto contents = FromJson<CommandsResponse>(answer.Body, "commands");
    if (!contents) {
        Log::E(ServerAdminCommandManagerTag, "An error encountered while trying to parse admin commands: {}",
               contents.Error());
        return {};
    }
    if (contents->Commands.empty()) {
        Log::E(ServerAdminCommandManagerTag, "Couldn't locate admin command body in response json!");
        return {};
    }

    std::vector<ServerAdminCommand> commands;
    // Types and bodies belong together by their position. Bodies beyond the last type are ignored.
    for (std::size_t i = 0; i < types->size(); ++i) {
        const std::string content = i < contents->Commands.size() ? contents->Commands[i].Text : "";
        Result<ServerAdminCommand> command = FromJson<ServerAdminCommand>(content, "The command");
        if (AdminChanges::Find((*types)[i]) != nullptr && command) {
            // Replaces whatever type the body held, so that later lookups use the number that Find
            // has just accepted.
            command->Type = (*types)[i];
            commands.push_back(std::move(*command));
        } else {
            Log::E(ServerAdminCommandManagerTag,
                   "Failed to create admin command {}, make sure the command id is defined! {}", (*types)[i],
                   command.Error());
        }
    }
    return commands;
}

int ServerAdminCommandManager::GetOutcome(const ServerAdminCommand& command) const
{
    return _userPrefs.GetInt(OutcomeKey(command));
}

std::optional<std::string_view>
ServerAdminCommandManager::FindRebootReason(const std::vector<ServerAdminCommand>& commands) const
{
    const bool isNeeded = std::ranges::any_of(commands, [this](const ServerAdminCommand& command) {
        return AdminChanges::Find(command.Type)->RequiresReboot && GetOutcome(command) == 0 &&
               command.MinBuildNo <= _buildData.BuildNumber;
    });
    // The first command needn't be the one that demands the reboot: SendLogs followed by a new
    // coin command gives "SendLogsAdminCommand". An empty list never gets to front, as any_of is
    // false for it.
    return isNeeded ? std::optional(AdminChanges::Find(commands.front().Type)->Name) : std::nullopt;
}

Task<> ServerAdminCommandManager::ApplyAdminCommands(std::vector<ServerAdminCommand> commands)
{
    std::vector<ExecutedCommand> executed;
    for (const ServerAdminCommand& command : commands) {
        // Skips an id that an earlier call is still waiting to finish or report, and also a
        // duplicate within this list.
        if (!_reportedIds.insert(command.Id).second)
            continue;
        const int outcome = Apply(command);
        // If the game is closed before the server has the logs, it asks for them again. Scenes that are
        // loaded anew don't wait for them.
        if (!AdminChanges::Find(command.Type)->RequiresReboot)
            co_await Until(
                [this] { return !_logService.IsSending() || _sceneManager.IsRefreshingProgress(); });
        // For a change that requires a reboot nothing is awaited between Apply and this line, so
        // its outcome is stored before other tasks can run.
        _userPrefs.SetInt(OutcomeKey(command), outcome);
        executed.push_back({.Id = command.Id, .Status = outcome});
    }
    if (executed.empty())
        co_return;
    co_await _serverManager.Execute<AdminCommandExecutedCommand>(executed);
    // The ids are released even if the report failed. When the server then repeats a command,
    // Apply finds the stored outcome, and that is reported again without a second change.
    for (const ExecutedCommand& command : executed)
        _reportedIds.erase(command.Id);
}

int ServerAdminCommandManager::Apply(const ServerAdminCommand& command)
{
    Log::I(ServerAdminCommandManagerTag, "Applying admin commands...");
    const AdminChanges::Kind& kind = *AdminChanges::Find(command.Type);
    // This comes before the look at earlier outcomes. A command for build 120 is rejected on build
    // 100, and as the caller stores that, it stays rejected after an update.
    if (_buildData.BuildNumber < command.MinBuildNo) {
        Log::E(ServerAdminCommandManagerTag, "Rejecting command because min build no. ClientBuildNo: {}",
               _buildData.BuildNumber);
        return AdminCommandRejectedId;
    }
    if (const int outcome = GetOutcome(command); outcome != 0) {
        Log::E(ServerAdminCommandManagerTag,
               "Command {} has already been executed, skipping and sending it back to server.", kind.Name);
        return outcome;
    }
    if (const AdminChanges::Outcome change = (_changes.*kind.Apply)(command)) {
        Log::I(ServerAdminCommandManagerTag, "Command {} is applied successfully!", kind.Name);
        _bus.Fire(*change);
        return AdminCommandAppliedId;
    }
    Log::E(ServerAdminCommandManagerTag, "Command {} is rejected", kind.Name);
    return AdminCommandRejectedId;
}

} // namespace game
