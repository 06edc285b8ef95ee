/*
 * Checks a state before anything is taken over from it. Each amount is tested against its range,
 * then each booster in the lists that are there, then the form of the episode's id. The results
 * are collected in that order, and the first one that isn't empty is returned.
 */
#include "economy/GameStateModel.h"

#include "economy/CommonModel.h"
#include "economy/CountableInventoryItem.h"
#include "engine/assets/AssetType.h"

#include <fmt/format.h>

namespace game {

namespace {

// Both bounds are allowed values. A level of 0 with a lowest of 1 gives "level can't be 0".
template <class T> std::string FindFault(const char* name, const std::optional<T>& value, T lowest, T highest)
{
    if (!value)
        return fmt::format("{} is missing", name);
    return *value < lowest || *value > highest ? fmt::format("{} can't be {}", name, *value) : std::string();
}

} // namespace

std::string FindFault(const GameStateModel& state)
{
    constexpr int most = CountableInventoryItem::MostAmount;
    // The version names its type because the bounds 0 and 1LL << 60 differ in type, so T couldn't
    // be deduced.
    std::vector<std::string> faults{
        FindFault<std::int64_t>("inventoryVersion", state.InventoryVersion, 0, 1LL << 60),
        FindFault("coin", state.Coin, 0, most),
        FindFault("money", state.Money, 0, most),
        FindFault("xp", state.XP, 0, most),
        FindFault("energy", state.Energy, 0, most),
        FindFault("level", state.CurrentLevel, 1, CommonModel::LastLevel),
    };
    const auto checkBoosters = [&faults](const auto& boosters) {
        // A list that is absent is no fault, unlike an absent amount above.
        if (boosters)
            for (const auto& booster : *boosters)
                faults.push_back(
                    FindFault(booster.BoosterType.c_str(), std::optional(booster.BoosterCount), 0, most));
    };
    checkBoosters(state.PreLevelBoosterData);
    checkBoosters(state.InGameBoosterData);
    // The id names a bundle.
    if (state.CurrentEpisodeId && !IsAssetName(*state.CurrentEpisodeId))
        faults.push_back("there is no episode '" + *state.CurrentEpisodeId + "'");

    for (const std::string& fault : faults)
        if (!fault.empty())
            return fault;
    return {};
}

} // namespace game
