/*
 * Reports the start, the win and the loss of a level. All three commands send the same snapshot of
 * energy, boosters and win streak from CreateRequest(), and a win adds the level and the new
 * amounts. The commands return no result, so a caller can't learn from them whether the server
 * accepted the report.
 */
#include "online/commands/LevelCommands.h"

#include "economy/CommonModel.h"
#include "economy/GameStateModel.h"
#include "economy/PlayerInventoryModel.h"

namespace game {

struct LevelCommand::LevelRequest {
    // Only after a win.
    std::optional<int> CurrentLevelIndex = column("level", std::nullopt);
    // This and the next two amounts are also set only for a win. They are optional so that the
    // other commands can leave them unset.
    std::optional<int> CoinAmount = column("coin", std::nullopt);
    std::optional<int> Money = column("money", std::nullopt);
    std::optional<int> Xp = column("xp", std::nullopt);

    // From here on the fields belong to each of the three requests, and CreateRequest() fills them
    // all.
    int Energy = column("energy");
    int EnergyCap = column("energyCap");
    Date EnergyRefillTime = column("energyRefillTime");
    std::vector<PreLevelBoosterNetworkModel> PreLevelBoosterData = column("preLevelBoosters");
    std::vector<InGameBoosterNetworkModel> InGameBoosterData = column("inGameBoosters");
    int WinStreak = column("winStreak");
};

LevelCommand::LevelRequest LevelCommand::CreateRequest() const
{
    // Designated initializers must follow the order in which the fields are declared, so reorder
    // both together.
    return {.Energy = _inventory.GetGrantedEnergy(),
            .EnergyCap = _inventory.Energy.EnergyCap(),
            .EnergyRefillTime = _inventory.Energy.GetRefillTime(),
            .PreLevelBoosterData = _inventory.GetPreLevelBoosterNetworkModel(),
            .InGameBoosterData = _inventory.GetInGameBoosterNetworkModel(),
            .WinStreak = _commonModel.CurrentWinStreak()};
}

Task<> LevelStartCommand::Execute()
{
    co_await Post("LevelStartRequest", ServerCatalog::GameState, "level-start", ToJson(CreateRequest()));
}

Task<> LevelWinCommand::Execute()
{
    LevelRequest request = CreateRequest();
    request.CurrentLevelIndex = _commonModel.CurrentLevelIndex();
    request.CoinAmount = _inventory.Coin.Get();
    request.Money = _inventory.Money.Get();
    request.Xp = _inventory.XP.Get();
    co_await Post("LevelWinRequest", ServerCatalog::GameState, "level-win", ToJson(request));
}

Task<> LevelLoseCommand::Execute()
{
    co_await Post("LevelLoseRequest", ServerCatalog::GameState, "level-lose", ToJson(CreateRequest()));
}

} // namespace game
