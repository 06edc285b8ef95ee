/*
 * Turns the saving and loading of live events' records into commands for ServerManager and hands
 * their tasks to the caller, who gets the result by awaiting them.
 */
#include "online/LiveopsBackup.h"

#include "online/ServerManager.h"
#include "online/commands/GetAllLiveopsCommand.h"
#include "online/commands/MetaGameTileSaveCommand.h"

namespace game {

Task<bool> LiveopsBackup::Save(std::string liveopsId, std::string record)
{
    return _serverManager.Execute<MetaGameTileSaveCommand>(std::move(liveopsId), std::move(record));
}

Task<std::optional<std::map<std::string, std::string>>> LiveopsBackup::Load()
{
    return _serverManager.Execute<GetAllLiveopsCommand>();
}

} // namespace game
