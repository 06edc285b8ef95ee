/*
 * Gives commands a common way to reach the server: Post() and Get() add the headers for device and
 * build and leave the sending to ServerManager, and IsSuccess() judges the answer.
 */
#include "online/ServerCommand.h"

#include "app/BuildData.h"
#include "engine/Log.h"
#include "online/ServerManager.h"
#include "online/ServerPlayerModel.h"

namespace game {

// Not a coroutine itself, so the headers are gathered at the call and not when the task is
// awaited.
Task<HttpResponse> ServerCommand::Post(std::string_view name, std::string_view servicePath,
                                       std::string_view endpoint, std::string body)
{
    return _serverManager.Send({.Name = name,
                                .ServicePath = servicePath,
                                .PathEndpoint = endpoint,
                                .HeaderData = GetDefaultHeaders(),
                                .Body = std::move(body)});
}

Task<HttpResponse> ServerCommand::Get(std::string_view name, std::string_view servicePath,
                                      std::string_view endpoint)
{
    return _serverManager.Send({.Name = name,
                                .MethodType = HttpMethod::Get,
                                .ServicePath = servicePath,
                                .PathEndpoint = endpoint,
                                .HeaderData = GetDefaultHeaders()});
}

bool ServerCommand::IsSuccess(const HttpResponse& answer)
{
    // A status of 200 with the code E0480 is a failure, and so is an answer without the code
    // header.
    return answer.Status == 200 && ServerStatusCodeHandler(answer).IsSuccess();
}

std::vector<HttpHeader> ServerCommand::GetDefaultHeaders() const
{
    return {
        {std::string(ServerCatalog::DeviceHeader),      _player.DeviceId()                    },
        {std::string(ServerCatalog::DeviceProofHeader), _player.HashDeviceId()                },
        {"zr-platform",                                 "and"                                 },
        {"zr-build-no",                                 std::to_string(_buildData.BuildNumber)}
    };
}

// Defined here so that the Read() template in the header doesn't need Log.h.
void ServerCommand::LogFault(const std::string& fault)
{
    Log::E("ServerCommand", fault);
}

} // namespace game
