#include "online/commands/SaveCommand.h"

#include "app/persistence/DatabaseManager.h"
#include "economy/CommonModel.h"
#include "economy/GameStateModel.h"
#include "economy/InventoryVersion.h"
#include "economy/PlayerInventoryModel.h"
#include "meta/map/episodes/EpisodeStatusData.h"
#include "online/ServerManager.h"

namespace game {

namespace {

struct SaveRequest {
    GameStateModel GameState = column("gameStateModel");
};

} // namespace

Task<bool> SaveCommand::Execute()
{
    const auto city = _databaseManager.User().Find<EpisodeStatusData>(_commonModel.CurrentEpisode());
    return Execute(city ? std::optional(ToJson(*city)) : std::nullopt);
}

// The status changes before the request is sent: otherwise ServerManager::Transfer() would start another save
// for it.
Task<bool> SaveCommand::Execute(std::optional<std::string> city)
{
    _serverManager.SaveStatus = SessionServerSaveStatus::Inprogress;
    co_return co_await SendState({.InventoryVersion = _inventoryVersion.Get(),
                                  .Coin = _inventory.Coin.Get(),
                                  .Money = _inventory.Money.Get(),
                                  .XP = _inventory.XP.Get(),
                                  .Energy = _inventory.Energy.Get(),
                                  .EnergyCap = _inventory.Energy.EnergyCap(),
                                  .EnergyRefillTime = _inventory.Energy.GetRefillTime(),
                                  .CurrentLevel = _commonModel.CurrentLevelIndex(),
                                  .PreLevelBoosterData = _inventory.GetPreLevelBoosterNetworkModel(),
                                  .InGameBoosterData = _inventory.GetInGameBoosterNetworkModel(),
                                  .CurrentEpisodeId = _commonModel.CurrentEpisode(),
                                  .EpisodeSaveData = std::move(city),
                                  .CurrentWinStreak = _commonModel.CurrentWinStreak()});
}

Task<bool> SaveCommand::SendState(GameStateModel state)
{
    const HttpResponse answer =
        co_await Post(ServerCatalog::GameState, "save-game", SaveRequest{std::move(state)});
    if (IsSuccess(answer))
        _serverManager.SaveStatus = SessionServerSaveStatus::Saved;
    else if (answer.Status != 200)
        _serverManager.SaveStatus = SessionServerSaveStatus::Unsaved;
    co_return IsSuccess(answer);
}

Task<bool> BoosterSaveCommand::Execute()
{
    return SendState({.InventoryVersion = _inventoryVersion.Get(),
                      .CurrentLevel = _commonModel.CurrentLevelIndex(),
                      .InGameBoosterData = _inventory.GetInGameBoosterNetworkModel()});
}

} // namespace game
