#include "online/ServerCatalog.h"

#include "engine/net/HttpClient.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

namespace game {

namespace {

constexpr std::string_view LevelMismatch = "E0480";
constexpr std::string_view StarLevelMismatch = "E0481";
constexpr std::string_view TimeNotSync = "E0409";

std::string EncodeForUrl(std::string_view text)
{
    std::string encoded;
    for (const char c : text) {
        const bool isPlain = (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') ||
                             std::string_view("-_.~").find(c) != std::string_view::npos;
        encoded += isPlain ? std::string(1, c) : fmt::format("%{:02X}", static_cast<unsigned char>(c));
    }
    return encoded;
}

} // namespace

std::string ServerCatalog::ConstructURL(std::string_view server, std::string_view servicePath,
                                        std::string_view endpoint, std::string_view accountId)
{
    const std::string address = fmt::format("{}/{}/{}", server, servicePath, endpoint);
    return accountId.empty() ? address : address + "?accountId=" + EncodeForUrl(accountId);
}

ServerStatusCodeHandler::ServerStatusCodeHandler(const HttpResponse& answer)
{
    if (const std::string* const code = answer.Header(ServerCatalog::CodeHeader))
        _code = *code;
}

bool ServerStatusCodeHandler::NeedRefreshProgress() const
{
    constexpr std::array codes{LevelMismatch, StarLevelMismatch, TimeNotSync};
    return std::ranges::find(codes, _code) != codes.end();
}

} // namespace game
