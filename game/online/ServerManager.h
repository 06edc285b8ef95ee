#pragma once

#include "engine/Forward.h"
#include "engine/container/TypeTag.h"
#include "engine/data/Date.h"
#include "online/ProgressSaver.h"
#include "online/ServerRequest.h"

#include <unordered_map>

namespace game {

class DatabaseManager;
class DateProvider;
class InventoryVersion;
class PurchaseLedger;
class ServerDemands;
class ServerPlayerModel;
class UserPrefs;
struct BuildData;
struct GameDemoModel;
struct LoginResponse;

// The way to the server that keeps a copy of the player's progress:
//
//     Launch(_serverManager.Execute<LevelLoseCommand>()); // nobody waits for it
//     const auto state = co_await _serverManager.Execute<LoadGameStateCommand>(); // empty without a server
//
// The game goes on without the server: failures are logged, and the answer is empty. Requests log in by
// themselves if necessary. ServerCommand says how to write a command. What the player wins and spends gets
// there by itself: see ProgressSaver.
class ServerManager {
public:
    // Runs a command. It goes on when the caller's scene has gone, until all scenes are loaded anew.
    template <class Command, class... Arguments> auto Execute(Arguments... arguments)
    {
        return CommandOf<Command>().Execute(std::move(arguments)...);
    }

    // For commands. The answer may be an error. By the time it is returned, changes that the server demands
    // in it have been made or begun.
    Task<HttpResponse> Send(ServerRequest request);
    // For LoginCommand. The answer is empty if the server can't be reached or has detached the account.
    Task<HttpResponse> ProcessLogin(ServerRequest request);

    // Call one of these once while the common scene starts: all other requests wait for it.
    // ServerPlayerModel::IsLoggedIn() tells whether the login worked.
    Task<> SendLoginOnSessionStart();
    void SkipLoginOnSessionStart() { EndFirstLogin(); }

    // False in a demo and, until all scenes are loaded anew, for players who are detached from their account.
    bool HasServer() const;
    const std::optional<Date>& LastServerTime() const { return _lastServerTime; }

    // Whether the server has all that the player has won and spent.
    SessionServerSaveStatus SaveStatus() const { return _progressSaver.SaveStatus(); }

private:
    enum class OnTokenExpiry { LogIn, GiveUp };

    template <class Command> Command& CommandOf()
    {
        void*& command = _commands[TagOf<Command>()];
        if (command == nullptr)
            command = &_container.Create<Command>();
        return *static_cast<Command*>(command);
    }

    void EndFirstLogin();

    Task<HttpResponse> Send(ServerRequest request, OnTokenExpiry onTokenExpiry);
    // Sends the request, and the whole progress too if it is unsaved.
    Task<HttpResponse> Transfer(ServerRequest request);
    Task<bool> LogIn(std::string_view purpose);
    void TellLogin(const std::optional<LoginResponse>& answer);
    void ResetUser();

    HttpRequest CreateHttpRequest(const ServerRequest& request, std::string_view accountId) const;
    void ProcessHeaders(const HttpResponse& answer, std::chrono::milliseconds responseLatency);

    BuildData& _buildData = inject;
    Clock& _clock = inject;
    Container& _container = inject;
    DatabaseManager& _databaseManager = inject;
    DateProvider& _dateProvider = inject;
    GameDemoModel& _demoModel = inject;
    HttpClient& _http = inject;
    InventoryVersion& _inventoryVersion = inject;
    ProgressSaver& _progressSaver = inject;
    PurchaseLedger& _purchaseLedger = inject;
    ServerDemands& _demands = inject;
    ServerPlayerModel& _player = inject;
    SignalBus& _bus = inject;
    UserPrefs& _userPrefs = inject;

    std::unordered_map<TypeTag, void*> _commands;
    bool _isFirstLoginInProgress = true;
    bool _isLoginInProgress = false;
    // Never reset: new scenes get a new ServerManager.
    bool _isDetached = false;
    std::optional<Date> _lastServerTime;
};

} // namespace game
