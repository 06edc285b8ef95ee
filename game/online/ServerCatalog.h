#pragma once

#include <string>
#include <string_view>

namespace engine {
struct HttpResponse;
}

namespace game {

using namespace engine;

// Addresses and header names of the server.
struct ServerCatalog {
    // The parts of the server.
    static constexpr std::string_view GameState = "gsm/api/v1";
    static constexpr std::string_view Account = "as/api/v1";
    static constexpr std::string_view Liveops = "lops/api/v1";
    static constexpr std::string_view Purchases = "pv/api/v1";
    static constexpr std::string_view Logs = "ls/api/v1";

    static constexpr std::string_view CodeHeader = "zr-code";
    static constexpr std::string_view TimeHeader = "zr-time";
    static constexpr std::string_view CommandsHeader = "zr-commands";
    static constexpr std::string_view AuthorizationHeader = "authorization";
    static constexpr std::string_view DeviceHeader = "zr-device-id";
    static constexpr std::string_view DeviceProofHeader = "zr-authorization";

    // If `accountId` is empty, the address doesn't name an account.
    static std::string ConstructURL(std::string_view server, std::string_view servicePath,
                                    std::string_view endpoint, std::string_view accountId = {});
};

// The status code that the server puts in a header of its own, besides the HTTP status.
class ServerStatusCodeHandler {
public:
    static constexpr std::string_view UserDetached = "E0205";

    explicit ServerStatusCodeHandler(const HttpResponse& answer);

    // Empty if the answer has none.
    const std::string& Code() const { return _code; }
    bool IsSuccess() const { return _code.starts_with('S'); }
    // Whether the answer brings a progress that replaces the player's.
    bool NeedRefreshProgress() const { return !FindRefreshName(_code).empty(); }
    // What reports call such a code. Empty for all others.
    static std::string_view FindRefreshName(std::string_view code);

private:
    std::string _code;
};

} // namespace game
