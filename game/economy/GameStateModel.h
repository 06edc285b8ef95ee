#pragma once

#include "engine/data/Record.h"

#include <optional>
#include <string>
#include <vector>

namespace game {

using namespace engine;

struct InGameBoosterNetworkModel {
    // The booster's name on the server.
    std::string BoosterType = column("boosterType");
    int BoosterCount = column("boosterCount");
};

struct PreLevelBoosterNetworkModel {
    std::string BoosterType = column("boosterType");
    int BoosterCount = column("boosterCount");
    // When the booster's unlimited time ends.
    std::optional<Date> BoosterExpiry = column("boosterExpiry", nullptr);
};

// The player's progress in requests to the server and in its answers. Some requests have only a part of it.
struct GameStateModel {
    std::optional<std::int64_t> InventoryVersion = column("inventoryVersion", std::nullopt);
    std::optional<int> Coin = column("coin", std::nullopt);
    std::optional<int> Money = column("money", std::nullopt);
    std::optional<int> XP = column("xp", std::nullopt);
    std::optional<int> Energy = column("energy", std::nullopt);
    std::optional<int> EnergyCap = column("energyCap", std::nullopt);
    std::optional<Date> EnergyRefillTime = column("energyRefillTime", nullptr);
    std::optional<int> CurrentLevel = column("level", std::nullopt);
    std::optional<std::vector<PreLevelBoosterNetworkModel>> PreLevelBoosterData =
        column("preLevelBoosters", nullptr);
    std::optional<std::vector<InGameBoosterNetworkModel>> InGameBoosterData =
        column("inGameBoosters", nullptr);
    std::optional<std::string> CurrentEpisodeId = column("episodeId", nullptr);
    std::optional<std::string> EpisodeSaveData = column("episodeData", std::nullopt);
    std::optional<int> CurrentWinStreak = column("winStreak", std::nullopt);
};

// What is wrong with the state, such as a missing or negative amount. Empty if nothing is.
std::string FindFault(const GameStateModel& state);

} // namespace game
