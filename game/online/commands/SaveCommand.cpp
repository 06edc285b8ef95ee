/*
 * Collects the player's state from the inventory and level models into a GameStateModel and posts
 * it to the "save-game" endpoint. SaveCommand sends the full set together with a
 * ProgressSaver::Save, while BoosterSaveCommand sends the version, the level and the in-game
 * boosters without one. Both go through SendState and turn the HTTP reply into a bool.
 */
#include "online/commands/SaveCommand.h"

#include "app/persistence/DatabaseManager.h"
#include "economy/CommonModel.h"
#include "economy/GameStateModel.h"
#include "economy/InventoryVersion.h"
#include "economy/PlayerInventoryModel.h"
#include "meta/map/episodes/EpisodeStatusData.h"
#include "online/ProgressSaver.h"
#include "online/ServerManager.h"

namespace game {

namespace {

struct SaveRequest {
    GameStateModel GameState = column("gameStateModel");
};

} // namespace

Task<bool> SaveCommand::Execute()
{
    // Read during the call itself, before the state is put together. An episode without a stored
    // status gives nullopt, so EpisodeSaveData stays unset.
    const auto city = _databaseManager.User().Find<EpisodeStatusData>(_commonModel.CurrentEpisode());
    return Execute(city ? std::optional(ToJson(*city)) : std::nullopt);
}

Task<bool> SaveCommand::Execute(std::optional<std::string> city)
{
    // Lives in the coroutine's frame until the reply is in, so the pointer given to SendState
    // stays valid across the wait. It also supplies the version that the state carries.
    ProgressSaver::Save save(_progressSaver);
    co_return IsSuccess(
        co_await SendState({.InventoryVersion = save.Version(),
                            .Coin = _inventory.Coin.Get(),
                            .Money = _inventory.Money.Get(),
                            .XP = _inventory.XP.Get(),
                            .Energy = _inventory.GetGrantedEnergy(),
                            .EnergyCap = _inventory.Energy.EnergyCap(),
                            .EnergyRefillTime = _inventory.Energy.GetRefillTime(),
                            .CurrentLevel = _commonModel.CurrentLevelIndex(),
                            .PreLevelBoosterData = _inventory.GetPreLevelBoosterNetworkModel(),
                            .InGameBoosterData = _inventory.GetInGameBoosterNetworkModel(),
                            .CurrentEpisodeId = _commonModel.CurrentEpisode(),
                            .EpisodeSaveData = std::move(city),
                            .CurrentWinStreak = _commonModel.CurrentWinStreak()},
                           &save));
}

Task<HttpResponse> SaveCommand::SendState(GameStateModel state, ProgressSaver::Save* save)
{
    return _serverManager.Send({.Name = NameOf<SaveRequest>(),
                                .ServicePath = ServerCatalog::GameState,
                                .PathEndpoint = "save-game",
                                .HeaderData = GetDefaultHeaders(),
                                .Body = ToJson(SaveRequest{std::move(state)}),
                                .Save = save});
}

Task<bool> BoosterSaveCommand::Execute()
{
    // Takes the current version directly and passes a null save, since these few fields must not
    // count as a save of the whole progress.
    co_return IsSuccess(co_await SendState({.InventoryVersion = _inventoryVersion.Get(),
                                            .CurrentLevel = _commonModel.CurrentLevelIndex(),
                                            .InGameBoosterData = _inventory.GetInGameBoosterNetworkModel()},
                                           nullptr));
}

} // namespace game
