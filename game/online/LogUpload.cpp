/*
 * Sends the logs through LogService to the game server, under the player's account, with headers
 * that carry his token, the device's id and its hash.
 */
#include "online/LogUpload.h"

#include "app/BuildData.h"
#include "app/logging/LogService.h"
#include "engine/net/HttpClient.h"
#include "online/ServerCatalog.h"
#include "online/ServerPlayerModel.h"

namespace game {

Task<bool> LogUpload::SendLogs()
{
    // Without a game server there is no address to build, so the caller gets false and LogService
    // isn't asked.
    if (_buildData.GameServer.empty())
        co_return false;
    co_return co_await _logService.SendLogs({
        .Address = ServerCatalog::ConstructURL(_buildData.GameServer, ServerCatalog::Logs, "save",
                                               _player.AccountId()),
        .Headers = {{std::string(ServerCatalog::AuthorizationHeader), _player.BearerToken()},
                    {std::string(ServerCatalog::DeviceHeader), _player.DeviceId()},
                    {std::string(ServerCatalog::DeviceProofHeader), _player.HashDeviceId()}},
        .Redirections = HttpRequest::Redirection::Refuse,
        .Certificate = _buildData.ServerCertificate
    });
}

} // namespace game
