/*
 * Registers one data type for the tiles of four step events and refuses unplayable content while
 * it is read. from_json fills the columns first and then checks them; recorded events have their
 * steps checked by the same FindFault.
 */
#include "liveops/steps/StepEventTileData.h"

#include "meta/map/episodes/EpisodeData.h"

namespace game {

namespace {

using BirthdayCakeTileCustomData = StepEventTileData;
using ElectroChefTileCustomData = StepEventTileData;
using HelibombCollectCustomData = StepEventTileData;
using RocketCollectCustomData = StepEventTileData;

REGISTER_TILE_DATA("birthday_cake", BirthdayCakeTileCustomData);
REGISTER_TILE_DATA("electro_chef", ElectroChefTileCustomData);
REGISTER_TILE_DATA("helibomb_collect", HelibombCollectCustomData);
REGISTER_TILE_DATA("rocket_collect", RocketCollectCustomData);

} // namespace

void from_json(const Json& json, StepEventTileData& tile)
{
    ColumnsFromJson(json, tile);
    if (const std::string fault = FindFault(tile.Steps); !fault.empty())
        throw JsonError(fault);
    if (tile.TimeInMinutes <= 0)
        throw JsonError("an event lasts at least a minute");
}

std::string FindFault(const std::vector<LiveopsStep>& steps)
{
    // Starting at 0 makes the first step take at least 1. Counts of 5, 10, 10 fail at the third
    // step, which would be reached together with the second.
    int last = 0;
    for (const LiveopsStep& step : steps) {
        if (step.Count <= last)
            return "each step takes more than the one before";
        if (step.Rewards.empty())
            return "each step has a reward";
        last = step.Count;
    }
    return steps.empty() ? "there are no steps" : "";
}

} // namespace game
