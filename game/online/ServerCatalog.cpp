/*
 * Builds the server's addresses and sorts its status codes, so that other code needs to know
 * neither the URL format nor which codes bring a new progress.
 */
#include "online/ServerCatalog.h"

#include "engine/net/HttpClient.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

namespace game {

namespace {

// With these codes an answer brings a progress that replaces the player's.
struct RefreshCode {
    std::string_view Code;
    // In reports.
    std::string_view Name;
};
constexpr std::array refreshCodes{
    RefreshCode{"E0480", "LevelMismatch"    },
    RefreshCode{"E0481", "StarLevelMismatch"},
    RefreshCode{"E0409", "TimeNotSync"      },
};

// Works byte by byte: "a b/é" in UTF-8 becomes "a%20b%2F%C3%A9".
std::string EncodeForUrl(std::string_view text)
{
    std::string encoded;
    for (const char c : text) {
        const bool isPlain = (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') ||
                             std::string_view("-_.~").find(c) != std::string_view::npos;
        // Without the cast a byte above 127 could be a negative char and get a minus sign.
        encoded += isPlain ? std::string(1, c) : fmt::format("%{:02X}", static_cast<unsigned char>(c));
    }
    return encoded;
}

} // namespace

std::string ServerCatalog::ConstructURL(std::string_view server, std::string_view servicePath,
                                        std::string_view endpoint, std::string_view accountId)
{
    const std::string address = fmt::format("{}/{}/{}", server, servicePath, endpoint);
    // Only the account is encoded. The other parts go in as they are, slashes included.
    return accountId.empty() ? address : address + "?accountId=" + EncodeForUrl(accountId);
}

ServerStatusCodeHandler::ServerStatusCodeHandler(const HttpResponse& answer)
{
    // Without the header the code stays empty, which is neither a success nor a reason to refresh.
    if (const std::string* const code = answer.Header(ServerCatalog::CodeHeader))
        _code = *code;
}

std::string_view ServerStatusCodeHandler::FindRefreshName(std::string_view code)
{
    const auto* const found = std::ranges::find(refreshCodes, code, &RefreshCode::Code);
    return found != refreshCodes.end() ? found->Name : std::string_view();
}

} // namespace game
