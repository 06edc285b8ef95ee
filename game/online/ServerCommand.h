#pragma once

#include "engine/container/ClassInfo.h"
#include "engine/data/Json.h"
#include "online/ServerCatalog.h"
#include "online/ServerRequest.h"

namespace game {

class ServerManager;
class ServerPlayerModel;
struct BuildData;

// Something that the game tells its server or asks it:
//
//     struct TipRequest {
//         int Amount = column("amount");
//     };
//
//     class TipCommand : public ServerCommand {
//     public:
//         Task<bool> Execute(int amount)
//         {
//             const HttpResponse answer = co_await Post(ServerCatalog::Purchases, "tip", TipRequest{amount});
//             co_return IsSuccess(answer);
//         }
//     };
//
//     Launch(_serverManager.Execute<TipCommand>(5));
//
// There is one object of each command, so it keeps nothing from one call to the next.
class ServerCommand {
protected:
    ~ServerCommand() = default;

    // Sends a record. The record's type gives the request its name.
    template <class Request>
    Task<HttpResponse> Post(std::string_view servicePath, std::string_view endpoint, const Request& request)
    {
        return Post(NameOf<Request>(), servicePath, endpoint, ToJson(request));
    }
    Task<HttpResponse> Post(std::string_view name, std::string_view servicePath, std::string_view endpoint,
                            std::string body);
    Task<HttpResponse> Get(std::string_view name, std::string_view servicePath, std::string_view endpoint);

    // Whether both the HTTP status and the server's own code tell of success.
    static bool IsSuccess(const HttpResponse& answer);
    // Reads the answer as a record. Nothing if there is no answer, or if it can't be read, which is logged.
    template <class Response> static std::optional<Response> Read(const HttpResponse& answer)
    {
        if (!answer.HasAnswer())
            return std::nullopt;
        Result<Response> response = FromJson<Response>(answer.Body, NameOf<Response>());
        if (response)
            return std::move(*response);
        LogFault("Failed to parse " + response.Error());
        return std::nullopt;
    }

    // Which device sends it, and which version of the game.
    std::vector<HttpHeader> GetDefaultHeaders() const;

    ServerManager& _serverManager = inject;
    ServerPlayerModel& _player = inject;
    BuildData& _buildData = inject;

private:
    static void LogFault(const std::string& fault);
};

} // namespace game
