#pragma once

#include "engine/Forward.h"
#include "engine/container/Hooks.h"
#include "engine/container/TypeTag.h"
#include "engine/data/Date.h"
#include "engine/device/Lifecycle.h"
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

// Whether the server knows the player's progress.
enum class SessionServerSaveStatus { Unsaved, Inprogress, Saved };

// The way to the server that keeps a copy of the player's progress:
//
//     Launch(_serverManager.Execute<LevelLoseCommand>()); // nobody waits for it
//     const auto state = co_await _serverManager.Execute<LoadGameStateCommand>(); // empty without a server
//
// The game goes on without the server: failures are logged, and the answer is empty. Requests log in by
// themselves if necessary. ServerCommand says how to write a command.
//
// What the player wins and spends gets there by itself: whenever InventoryVersion has changed, the whole
// progress is sent together with the next request, at the latest within a second of the answer to the last
// save, or when the player turns away, since he may go on with another device.
class ServerManager : public Initializable, private LifecycleListener {
public:
    void Initialize() override;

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

    // While it is Unsaved, the next request also sends the whole progress.
    SessionServerSaveStatus SaveStatus() const;
    // Whether a save of the whole progress hasn't been answered yet.
    bool IsSaving() const { return _unansweredSaves > 0; }
    // Call this when the player comes back, who may have used another device meanwhile. Until the server has
    // taken a save, all of them name the present version: what he does here before there is a connection must
    // not overrule what he has done there.
    void OnPlayerReturned();
    // For SaveCommand: call BeginSave() before a save of the whole progress. It returns the version to send;
    // pass that to EndSave() with the server's answer.
    std::int64_t BeginSave();
    void EndSave(std::int64_t version, const HttpResponse& answer);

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
    void OnTimeTicked();
    void OnFocusChanged(bool isFocused) override;
    void SaveChanges();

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
    Lifecycle& _lifecycle = inject;
    PurchaseLedger& _purchaseLedger = inject;
    ServerDemands& _demands = inject;
    ServerPlayerModel& _player = inject;
    SignalBus& _bus = inject;
    UserPrefs& _userPrefs = inject;

    std::unordered_map<TypeTag, void*> _commands;
    bool _isFirstLoginInProgress = true;
    bool _isLoginInProgress = false;
    // The state of the last save, and the InventoryVersion that it has sent. Without a save, that at the end
    // of the first login.
    SessionServerSaveStatus _saveStatus = SessionServerSaveStatus::Unsaved;
    std::optional<std::int64_t> _sentVersion;
    // See OnPlayerReturned(). Empty once the server has taken a save.
    std::optional<std::int64_t> _versionOnReturn;
    // Changes wait for the answers, which may bring the progress of another device. Sent before, they would
    // overrule it.
    int _unansweredSaves = 0;
    // Never reset: new scenes get a new ServerManager.
    bool _isDetached = false;
    std::optional<Date> _lastServerTime;
};

} // namespace game
