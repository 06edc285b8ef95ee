/*
 * Turns an episode's document into an EpisodeData and refuses one that breaks the rules of its
 * shape or tour. The asset type registered here calls FromJson(), which goes through from_json():
 * the columns are filled, the tiles checked against the shape, and the tour checked and sorted.
 * Faults there are thrown and fail the whole document. Custom data of tiles is treated more
 * mildly: the checks that other sources enter with REGISTER_TILE_DATA only lead to lines in the
 * log.
 */
#include "meta/map/episodes/EpisodeData.h"

#include "engine/Log.h"
#include "engine/assets/AssetType.h"

#include <algorithm>
#include <fmt/format.h>
#include <map>
#include <nlohmann/json.hpp>

namespace game {

namespace {

// The arguments are evaluated even if the condition holds, so they must be valid in both cases.
template <class... Args> void Require(bool isRight, fmt::format_string<Args...> fault, Args&&... args)
{
    if (!isRight)
        throw JsonError(fmt::format(fault, std::forward<Args>(args)...));
}

// A city of another shape, or with a headquarters that costs money, could never be left.
void CheckTiles(const EpisodeData& episode)
{
    const EpisodeTiersShapeData& shape = episode.Shape();
    const auto size = static_cast<std::size_t>(shape.Size());
    // The sizes have to be checked before the cells are indexed, here for the columns and below
    // for the cells in each.
    Require(episode.Tiles.size() == size, "the shape {} has {} columns", episode.ShapeIndex, size);
    for (int x = 0; x < shape.Size(); ++x) {
        const auto& column = episode.Tiles[static_cast<std::size_t>(x)];
        Require(column.size() == size, "column {} has {} cells, not {}", x, column.size(), size);
        for (int y = 0; y < shape.Size(); ++y) {
            const std::optional<EpisodeTile>& tile = column[static_cast<std::size_t>(y)];
            const TileIndex cell{x, y};
            const int tier = shape.GetTierOfTileIndex(cell);
            // The message says what the shape wants, so "no" stands for a tile that is there but
            // shouldn't be.
            Require(tile.has_value() == (tier != EpisodeTiersShapeData::NonPlayField),
                    "the cell {} has {} tile in this shape", cell.ToString(), tile ? "no" : "a");
            if (!tile)
                continue;
            Require(IsAssetName(tile->Id), "'{}' is no tile", tile->Id);
            // Works both ways: the cell of the headquarters must have the id hq, and no other cell
            // may have it.
            Require(tile->IsHQ() == (tier == EpisodeTiersShapeData::HQ), "the tile hq belongs to {} alone",
                    shape.GetHQIndex().ToString());
            Require(tile->IsHQ() ? tile->Cost == 0 : tile->Cost >= 0, "{} can't cost {}", tile->Id,
                    tile->Cost);
        }
    }
    Require(episode.TileGains.size() == shape.GetTierIndices().size(),
            "there are {} tiers, so many tile_gains", shape.GetTierIndices().size());
}

// The tour is in the order in which it is shown.
void ArrangeCityTour(EpisodeData& episode)
{
    std::map<std::string, int> tiers;
    // Where several tiles share an id, emplace() keeps the tier of the first one.
    for (const EpisodeTiersShapeData::Tier& tier : episode.Shape().GetTierIndices())
        for (const TileIndex& cell : tier.Cells)
            tiers.emplace(episode.Tile(cell).Id, tier.Number);
    std::vector<std::string>& tiles = episode.cityTourData.RequiredTileIDs;
    // Has to come before the sort, whose tiers.at() would throw a less helpful error for a tile
    // that isn't in the city.
    for (const std::string& tile : tiles)
        Require(tiers.contains(tile) && std::ranges::count(tiles, tile) == 1,
                "{} must stand once in the tour and in the city", tile);
    // Tiles of the same tier are ordered by id, so the result doesn't depend on the order in the
    // document.
    std::ranges::sort(tiles, {}, [&](const std::string& tile) { return std::pair(tiers.at(tile), tile); });

    std::vector<CityTourReward>& rewards = episode.cityTourData.AllRewards;
    std::ranges::sort(rewards, {}, &CityTourReward::Step);
    // With three tiles in the tour, steps 1 to 3 are allowed, each at most once. An empty tour
    // allows no reward at all.
    for (const CityTourReward& reward : rewards)
        Require(reward.Step >= 1 && reward.Step <= static_cast<int>(tiles.size()) &&
                    std::ranges::count(rewards, reward.Step, &CityTourReward::Step) == 1,
                "the step {} of the tour can't be reached once", reward.Step);
}

// A static inside a function exists from its first use on. REGISTER_TILE_DATA fills the table
// while other sources are being initialized, in an order that C++ leaves open. The keys are views,
// so the ids must be literals or live as long as the program.
std::map<std::string_view, detail::FindTileDataFault>& TileDataChecks()
{
    static std::map<std::string_view, detail::FindTileDataFault> checks;
    return checks;
}

// A tile with faulty custom data is built like any other, without what makes it special.
void LogTileDataFaults(const EpisodeData& episode)
{
    for (const TileIndex& cell : episode.Cells()) {
        const EpisodeTile& tile = episode.Tile(cell);
        const auto check = TileDataChecks().find(tile.Id);
        if (check == TileDataChecks().end())
            continue;
        if (const std::string fault = check->second(tile.CustomData.Text); !fault.empty())
            Log::E("EpisodeData", "This tile must have valid custom tile data: {}: {}", tile.Id, fault);
    }
}

[[maybe_unused]] const AssetType& episodes =
    AssetType::Register<EpisodeData>({".episode.json"}, [](AssetFile file, AssetSource&) -> AssetType::Asset {
        Result<EpisodeData> episode = FromJson<EpisodeData>(file.Content, file.Key);
        // Cities are looked up by ToAssetName(), so the id "ep01_ny" has to be in the asset
        // "ep01_ny_map". Otherwise a lookup by id would miss this document.
        if (episode && EpisodeData::ToAssetName(episode->Id) != file.Key)
            episode = Result<EpisodeData>::Failed(file.Key + " has another id: " + episode->Id);
        if (!episode)
            throw std::runtime_error(episode.Error());
        LogTileDataFaults(*episode);
        return std::make_shared<EpisodeData>(std::move(*episode));
    });

} // namespace

// The order matters: Shape() needs a valid ShapeIndex, and ArrangeCityTour() reads tiles through
// Tile(), which relies on CheckTiles() having found one in each cell of the shape.
void from_json(const Json& json, EpisodeData& episode)
{
    ColumnsFromJson(json, episode);
    Require(episode.ShapeIndex >= 1 && episode.ShapeIndex <= EpisodeTiersShapeData::Count,
            "there is no shape {}", episode.ShapeIndex);
    CheckTiles(episode);
    ArrangeCityTour(episode);
}

// Leaves out empty cells, so each result may be passed to Tile(). The headquarters is among them.
std::vector<TileIndex> EpisodeData::Cells() const
{
    std::vector<TileIndex> cells;
    for (std::size_t x = 0; x < Tiles.size(); ++x)
        for (std::size_t y = 0; y < Tiles[x].size(); ++y)
            if (Tiles[x][y])
                cells.push_back({.X = static_cast<int>(x), .Y = static_cast<int>(y)});
    return cells;
}

// The first check for an id stays. A second one is dropped, and the result is then false.
bool detail::RegisterTileData(std::string_view tileId, FindTileDataFault findFault)
{
    return TileDataChecks().emplace(tileId, findFault).second;
}

} // namespace game
