#pragma once

#include <string>
#include <string_view>

namespace engine {
struct HttpResponse;
}

namespace game {

using namespace engine;

// The words that the game and its server have in common.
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

    // Without an account the address doesn't name one.
    static std::string ConstructURL(std::string_view server, std::string_view servicePath,
                                    std::string_view endpoint, std::string_view accountId = {});
};

// What the server itself says of a request, whatever the status of the answer is.
class ServerStatusCodeHandler {
public:
    static constexpr std::string_view UserDetached = "E0205";

    explicit ServerStatusCodeHandler(const HttpResponse& answer);

    // Empty where it says nothing.
    const std::string& Code() const { return _code; }
    bool IsSuccess() const { return _code.starts_with('S'); }
    // The server has another progress, which counts.
    bool NeedRefreshProgress() const;

private:
    std::string _code;
};

} // namespace game
