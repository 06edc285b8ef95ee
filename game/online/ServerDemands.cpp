#include "online/ServerDemands.h"

#include "app/BuildData.h"
#include "app/Signals.h"
#include "app/persistence/DatabaseManager.h"
#include "economy/GameStateImporter.h"
#include "economy/GameStateModel.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/container/SignalBus.h"
#include "engine/data/Json.h"
#include "engine/device/Device.h"
#include "engine/net/HttpClient.h"
#include "online/OnlineSignals.h"
#include "online/ServerCatalog.h"
#include "online/ServerManager.h"
#include "online/admin/ServerAdminCommand.h"
#include "online/admin/ServerAdminCommandManager.h"
#include "ui/popups/InfoPopup.h"
#include "ui/popups/PopupManager.h"

namespace game {

namespace {

constexpr std::string_view ServerDemandsTag = "ServerDemands";

struct RefreshProgressResponse {
    GameStateModel GameState = column("gameStateModel");
};

} // namespace

Task<bool> ServerDemands::TryProcessRefreshProgressAndAdminCommands(HttpResponse answer,
                                                                    ServerStatusCodeHandler code)
{
    const std::vector<ServerAdminCommand> commands = _adminCommandManager.ParseAdminCommands(answer);
    if (code.NeedRefreshProgress())
        co_return TryRefreshProgress(answer, code.Code(), commands);
    if (const std::optional<std::string_view> first = _adminCommandManager.FindRebootReason(commands)) {
        RefreshProgress(*first, nullptr, commands);
        co_return true;
    }
    co_await _adminCommandManager.ApplyAdminCommands(commands);
    co_return false;
}

// If the server's progress is faulty, the player keeps his own.
bool ServerDemands::TryRefreshProgress(const HttpResponse& answer, std::string_view reason,
                                       const std::vector<ServerAdminCommand>& commands)
{
    const auto response = FromJson<RefreshProgressResponse>(answer.Body, "The server's progress");
    const std::string fault = response ? _gameStateImporter.FindFault(response->GameState) : response.Error();
    if (!fault.empty()) {
        Log::E(ServerDemandsTag, "The server's progress is of no use: {}.", fault);
        if (response && _gameStateImporter.IsFromNewerGame(response->GameState))
            Launch(AskForUpdate());
        return false;
    }
    // Another attempt would only reload the scenes again. The player keeps his own until the next start.
    if (_databaseManager.HasReplacementFailed())
        return false;
    RefreshProgress(reason, &response->GameState, commands);
    return true;
}

// The server won't save what the player does here until he has come further than elsewhere. Then it forgets
// the progress of the newer game. A level that is won beneath the popup takes it along when it ends. Then the
// next request asks again.
Task<> ServerDemands::AskForUpdate()
{
    if (_updateQuestion != UpdateQuestion::NotAsked)
        co_return;
    _updateQuestion = UpdateQuestion::Open;
    InfoPopupData request = InfoPopupData::ProgressOfNewerGame();
    request.OnExit = [this] { _updateQuestion = UpdateQuestion::Answered; };
    request.OnContinue = [this] {
        _updateQuestion = UpdateQuestion::Answered;
        _device.OpenWebAddress(_buildData.StorePage);
    };
    const Handle<Popup> popup = co_await _popupManager.GetPopup("info", request);
    if (popup)
        _popupManager.ShowPopup(*popup);
    co_await Until([popup] { return !popup || popup->Dismissed().IsDone(); });
    if (_updateQuestion == UpdateQuestion::Open)
        _updateQuestion = UpdateQuestion::NotAsked;
}

void ServerDemands::RefreshProgress(std::string_view reason, const GameStateModel* state,
                                    const std::vector<ServerAdminCommand>& commands)
{
    // Several answers may ask for it.
    const Refresh refresh = state != nullptr ? Refresh::Progress : Refresh::Commands;
    if (_refresh >= refresh)
        return;
    _refresh = refresh;
    if (const std::optional<Date>& time = _serverManager.LastServerTime())
        _bus.Fire(ForceUpdateServerTimeSignal{*time});
    _bus.Fire(AnalyticsRefreshProgressSignal{std::string(reason)});
    _bus.Fire(RefreshProgressSignal{.GameState = state, .AdminCommands = &commands});
}

} // namespace game
