/*
 * Logs the player in by device and stores the tokens that come back, and can detach the user from
 * the account. The login builds its own headers and goes through ProcessLogin(), while detaching
 * uses the ordinary Post().
 */
#include "online/commands/LoginCommand.h"

#include "app/time/DateProvider.h"
#include "economy/CommonModel.h"
#include "engine/Log.h"
#include "engine/device/Device.h"
#include "online/ServerManager.h"
#include "online/ServerPlayerModel.h"

namespace game {

namespace {

// Another id of the player.
struct OtherIdentifier {
    std::string IdType = column("idType");
    std::string IdValue = column("idValue");
};

struct LoginRequest {
    std::vector<OtherIdentifier> OtherIdentifiers = column("otherIdentifiers");
};

// The error isn't logged, because it may quote the token.
std::optional<LoginResponse> ReadLogin(const HttpResponse& answer)
{
    if (!answer.HasAnswer())
        return std::nullopt;
    // Parsed here directly, so that the error stays in this function and only a fixed text is
    // logged.
    Result<LoginResponse> response = FromJson<LoginResponse>(answer.Body);
    if (response)
        return std::move(*response);
    Log::E("LoginCommand", "The answer can't be read.");
    return std::nullopt;
}

} // namespace

Task<std::optional<LoginResponse>> LoginCommand::Execute()
{
    const LoginRequest request{.OtherIdentifiers = {{"fir", _commonModel.AnalyticsUserPseudoId()}}};
    // The default headers come first, and the three that only a login needs are added to them.
    std::vector<HttpHeader> headers = GetDefaultHeaders();
    headers.push_back({"zr-device-model", _device.Model()});
    headers.push_back({"zr-login-type", "DEVICE"});
    headers.push_back({"zr-account-id", _player.AccountId()});
    const HttpResponse answer = co_await _serverManager.ProcessLogin({.Name = "LoginRequest",
                                                                      .ServicePath = ServerCatalog::Account,
                                                                      .PathEndpoint = "login",
                                                                      .HeaderData = std::move(headers),
                                                                      .Body = ToJson(request)});
    std::optional<LoginResponse> response = ReadLogin(answer);
    // Without a token the stored ones stay as they are, though the response is still returned. An
    // answer without an account id keeps the known one. The expiry counts from the moment the
    // answer is handled: 3600 means one hour from now.
    if (response && !response->Token.empty())
        _player.SetTokens(response->AccountId.empty() ? _player.AccountId() : response->AccountId,
                          response->Token,
                          _dateProvider.Now() + std::chrono::seconds(response->TokenExpiresIn));
    co_return response;
}

Task<bool> DetachUserCommand::Execute()
{
    // The request has nothing to tell, so its body is an empty JSON object. Returns true only if
    // the server reports success.
    co_return IsSuccess(co_await Post("DetachUserRequest", ServerCatalog::Account, "detach", "{}"));
}

} // namespace game
