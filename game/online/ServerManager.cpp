/*
 * Carries the game's commands to the server as JSON over HTTP, and goes on with an empty answer
 * where there is none. A request waits for the first login of the session, logs in where it has no
 * valid token, is stamped with an inventory version and a time, and is sent. Its answer passes
 * through the progress saver, the time header and ServerDemands before the command gets it. Logins
 * take a shorter way, since the other one waits for them. Requests that overlap share the two
 * login flags and the player's token, so these are looked at again after waiting.
 */
#include "online/ServerManager.h"

#include "app/BuildData.h"
#include "app/Signals.h"
#include "app/persistence/DatabaseManager.h"
#include "app/persistence/Prefs.h"
#include "app/time/DateProvider.h"
#include "economy/GameDemoModel.h"
#include "economy/InventoryVersion.h"
#include "economy/shop/PurchaseLedger.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/container/SignalBus.h"
#include "engine/data/Json.h"
#include "engine/device/Clock.h"
#include "online/OnlineSignals.h"
#include "online/ServerCatalog.h"
#include "online/ServerDemands.h"
#include "online/ServerPlayerModel.h"
#include "online/commands/LoginCommand.h"

#include <algorithm>
#include <cctype>
#include <nlohmann/json.hpp>
#include <utility>

namespace game {

namespace {

constexpr std::string_view ServerManagerTag = "ServerManager";

constexpr auto RequestTimeout = 10s;
constexpr std::size_t LargestAnswer = 1 << 20;
constexpr int Forbidden = 403;

// The body for the log, which others may read: without the player's token, and shortened.
std::string Readable(std::string body)
{
    // Cutting comes first, so that no iterator is taken before resize(). After each name,
    // everything up to the next comma or brace goes: {"token":"abc","a":1} becomes
    // {"token","a":1}. Where the cut or a damaged answer leaves neither of them, everything to the
    // end goes.
    constexpr std::size_t longest = 2000;
    constexpr std::string_view name = "\"token\"", end = ",}";
    const std::size_t size = body.size();
    body.resize(std::min(size, longest));
    // FromJson() ignores the case of names, so the token may also be called "Token".
    const auto isSame = [](unsigned char a, char b) { return std::tolower(a) == b; };
    for (auto at = body.begin();
         (at = std::search(at, body.end(), name.begin(), name.end(), isSame)) != body.end();) {
        at += name.size();
        at = body.erase(at, std::find_first_of(at, body.end(), end.begin(), end.end()));
    }
    return size > longest ? fmt::format("{} ... ({} bytes)", body, size) : body;
}

// Every request's body has these values, too.
struct Stamp {
    std::int64_t InventoryVersion = column("inventoryVersion");
    Date ClientTime = column("clientTime");
};

} // namespace

bool ServerManager::HasServer() const
{
    // The progress of a detached player must not reach the next account. His scenes still hold it for some
    // frames after it was deleted.
    return !_buildData.GameServer.empty() && !_demoModel.IsDemo && !_isDetached &&
           !_databaseManager.IsUserDbCondemned();
}

Task<> ServerManager::SendLoginOnSessionStart()
{
    if (HasServer() && !_player.IsLoggedIn())
        TellLogin(co_await Execute<LoginCommand>());
    // Also reached without a server, with a token that is still valid, or after a failed login.
    // Requests in Send() wait for this, so a way out that left it aside would hold them up.
    EndFirstLogin();
}

void ServerManager::EndFirstLogin()
{
    // The flag falls first, so a request that starts from within OnFirstLoginEnded() finds no
    // login to wait for.
    _isFirstLoginInProgress = false;
    _progressSaver.OnFirstLoginEnded();
}

// Not a coroutine: the version is read during the call itself, not when a task gets round to it.
// Requests made here may log in anew once if their token is refused.
Task<HttpResponse> ServerManager::Send(ServerRequest request)
{
    // Later changes aren't in the body, even if the request has to wait for a login.
    request.InventoryVersion = _inventoryVersion.Get();
    return Send(std::move(request), OnTokenExpiry::LogIn);
}

Task<HttpResponse> ServerManager::Send(ServerRequest request, OnTokenExpiry onTokenExpiry)
{
    if (!HasServer())
        co_return HttpResponse();
    co_await Until([this] { return !_isFirstLoginInProgress; });
    // While a login is under way, no second one is started. The request then goes out with the
    // token there is, if any, and a refusal leads it to the wait below.
    if (!_player.IsLoggedIn() && !_isLoginInProgress && !co_await LogIn(request.Name))
        co_return HttpResponse();

    // A copy, since the model's token may be replaced while the answer is on its way. Say two
    // requests leave with the token "old" and both are refused: the first removes it and gets
    // "new", the second sees that "new" isn't "old" and keeps it.
    const std::string token = _player.AccessToken();
    HttpResponse answer = co_await Transfer(request);
    const ServerStatusCodeHandler code(answer);
    if (!answer.HasAnswer() || co_await _demands.TryProcessRefreshProgressAndAdminCommands(answer, code))
        co_return answer;
    if (answer.Status == Forbidden && onTokenExpiry == OnTokenExpiry::LogIn) {
        Log::I(ServerManagerTag, "Token expired while requesting {}. Trying to refresh.", request.Name);
        // Another request may have got a new token meanwhile.
        if (_player.AccessToken() == token)
            _player.RemoveTokensFromCache();
        co_await Until([this] { return !_isLoginInProgress; });
        // Transfer() got its own copy, so the request is still whole, with the version of its
        // first attempt. GiveUp ends the matter after one repetition: a second 403 is treated like
        // other errors.
        co_return co_await Send(std::move(request), OnTokenExpiry::GiveUp);
    }
    if (answer.Status == 200 && code.IsSuccess())
        Log::I(ServerManagerTag, " {} is successful, {} is received", request.Name, Readable(answer.Body));
    else
        Log::E(ServerManagerTag, "Error ({}): {}", code.Code(), answer.Status);
    co_return answer;
}

// The save, if there is one, is a bare pointer that is used after the wait, so it must outlive the
// exchange. It hears of each outcome, also of a missing answer.
Task<HttpResponse> ServerManager::Transfer(ServerRequest request)
{
    HttpRequest call = CreateHttpRequest(request, _player.AccountId());
    if (request.Save == nullptr)
        _progressSaver.OnOtherRequest();
    // A kill must not leave the device behind what the server knows.
    _userPrefs.ForceFlush();
    const std::chrono::milliseconds start = _clock.SinceBoot();
    HttpResponse answer = co_await _http.Send(std::move(call));
    // What the answer demands can take long. The player's next changes don't wait for that.
    if (request.Save != nullptr)
        request.Save->OnAnswered(answer);
    if (answer.HasAnswer()) {
        Log::I(ServerManagerTag, "Response: {}", Readable(answer.Body));
        ProcessHeaders(answer, _clock.SinceBoot() - start);
    } else {
        Log::E(ServerManagerTag, "Error ({}) has exception: ({})", request.Name, answer.Error);
    }
    co_return answer;
}

Task<bool> ServerManager::LogIn(std::string_view purpose)
{
    Log::I(ServerManagerTag, "Unavailable access token. Refreshing...");
    const std::optional<LoginResponse> answer = co_await Execute<LoginCommand>();
    if (!answer)
        Log::E(ServerManagerTag, "Tried sending {} but was not logged in. Login also failed.", purpose);
    TellLogin(answer);
    co_return answer.has_value();
}

void ServerManager::TellLogin(const std::optional<LoginResponse>& answer)
{
    _bus.Fire(LoginFinishedSignal{.Success = answer && !answer->Token.empty()});
}

// Goes straight to the HTTP client: through Send(), the first login would wait for its own end.
// The empty account id makes CreateHttpRequest() leave out the authorization.
Task<HttpResponse> ServerManager::ProcessLogin(ServerRequest request)
{
    if (!HasServer())
        co_return HttpResponse();
    request.InventoryVersion = _inventoryVersion.Get();
    _isLoginInProgress = true;
    HttpResponse answer = co_await _http.Send(CreateHttpRequest(request, {}));
    _isLoginInProgress = false;
    if (!answer.HasAnswer()) {
        Log::E(ServerManagerTag, "Error LOGIN REQUEST has exception : ({})", answer.Error);
        co_return answer;
    }

    const std::string body = Readable(answer.Body);
    Log::I(ServerManagerTag, "Response: {}", body);
    const ServerStatusCodeHandler code(answer);
    if (answer.Status == 200 && code.IsSuccess()) {
        Log::I(ServerManagerTag, " LOGIN is successful, {} is received", body);
    } else if (code.Code() == ServerStatusCodeHandler::UserDetached) {
        ResetUser();
        co_return HttpResponse();
    } else {
        Log::E(ServerManagerTag, "Error on LOGIN: {}", body);
    }
    co_return answer;
}

// The flag must be set before the signals are fired. HasServer() is false from then on, so a save
// begun by a listener can't carry the old progress to the new account.
void ServerManager::ResetUser()
{
    Log::I(ServerManagerTag, "User detached from server, resetting user...");
    _player.RemoveTokensFromCache();
    _player.GenerateNewAccountId();
    _isDetached = true;
    _purchaseLedger.Clear();
    _bus.Fire(AnalyticsRefreshProgressSignal{std::string(ServerStatusCodeHandler::UserDetached)});
    _bus.Fire(RefreshProgressSignal{.DeleteAllSaves = true});
}

HttpRequest ServerManager::CreateHttpRequest(const ServerRequest& request, std::string_view accountId) const
{
    const std::string transaction = fmt::format("{}_{}", request.Name, SideRandom::Range(0, 1'000'000'000));
    HttpRequest call{
        .Method = request.MethodType,
        .Address = ServerCatalog::ConstructURL(_buildData.GameServer, request.ServicePath,
                                               request.PathEndpoint, accountId),
        .Headers = {{"Content-Type", "application/json"}, {"zr-transaction-id", transaction}},
        .Timeout = RequestTimeout,
        .LargestAnswer = LargestAnswer,
        .Redirections = HttpRequest::Redirection::Refuse,
        .Certificate = _buildData.ServerCertificate
    };
    // Only logins name no account. They have no token yet.
    if (!accountId.empty())
        call.Headers.push_back({std::string(ServerCatalog::AuthorizationHeader), _player.BearerToken()});
    call.Headers.insert(call.Headers.end(), request.HeaderData.begin(), request.HeaderData.end());
    if (request.MethodType != HttpMethod::Get) {
        Json body = ParseJson(request.Body);
        // update() overwrites names that the body has already, so the stamp wins:
        // {"clientTime":"x","a":1} keeps a but gets the present time. A body that is a list or a
        // number would make update() throw.
        body.update(ParseJson(
            ToJson(Stamp{.InventoryVersion = request.InventoryVersion, .ClientTime = _dateProvider.Now()})));
        call.Body = body.dump();
    }
    Log::I(ServerManagerTag, "Sending {} | {}", request.Name, call.Address);
    return call;
}

void ServerManager::ProcessHeaders(const HttpResponse& answer, std::chrono::milliseconds responseLatency)
{
    const std::string* const time = answer.Header(ServerCatalog::TimeHeader);
    if (time == nullptr)
        return;
    // A time that can't be read is replaced by the device's own. Without the header, the last
    // known time stays and no signal is fired.
    _lastServerTime = ParseDate(*time).value_or(_dateProvider.Now());
    _bus.Fire(ServerTimeReceivedSignal{.ServerTime = *_lastServerTime,
                                       .ResponseLatency =
                                           std::chrono::duration_cast<Seconds>(responseLatency).count()});
}

} // namespace game
