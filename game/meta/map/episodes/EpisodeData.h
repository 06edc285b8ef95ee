#pragma once

#include "economy/Reward.h"
#include "meta/map/episodes/EpisodeTiersShapeData.h"

#include <optional>

namespace game {

// A tile in an episode's document.
struct EpisodeTile {
    // The key of its template. Several tiles may have the same.
    std::string Id = column("id");
    // In money, before the player's discount.
    int Cost = column("cost");
    // Tiles with the same one are parts of one building.
    std::string SiblingId = column("sibling_id");
    // The others of its tier change places with each other.
    bool IsFixedPos = column("fixed_pos");
    JsonText CustomData = column("custom_data");

    bool IsHQ() const { return Id == "hq"; }
    // What only tiles of this kind have: see REGISTER_TILE_DATA. Nothing where the document has none that
    // can be read, which was logged then.
    template <class T> std::optional<T> GetCustomData() const
    {
        Result<T> data = FromJson<T>(CustomData.Text);
        return data ? std::optional<T>(std::move(*data)) : std::nullopt;
    }
};

// A tile in a player's city.
struct TileData : EpisodeTile {
    TileIndex tileIndex;
};

struct TileUnlockGains {
    std::vector<Reward> Rewards = column("rewards");
};

struct CityTourReward {
    // How many tiles of the tour it takes.
    int Step = column("step");
    std::vector<Reward> Rewards = column("rewards");
};

// The landmarks of a city, and what the player gets for building them.
struct CityTourData {
    // From the inner tiers to the outer ones.
    std::vector<std::string> RequiredTileIDs = column("required_tiles");
    // In ascending order.
    std::vector<CityTourReward> AllRewards = column("all_rewards");
};

// A city, as the file "ID_map.episode.json" describes it. content/bundles/episode_ep01_ny has one.
struct EpisodeData {
    std::string Id = column("id");
    // Players who have begun with another one get their money back and begin anew.
    int Version = column("v", 1);
    int ShapeIndex = column("shape_index");
    // By X and Y. None outside the shape.
    std::vector<std::vector<std::optional<EpisodeTile>>> Tiles = column("tiles");
    // For the whole city.
    std::vector<Reward> Rewards = column("complete_rewards");
    // For each tile, by its tier.
    std::vector<TileUnlockGains> TileGains = column("tile_gains");
    CityTourData cityTourData = column("city_tour");

    static std::string ToAssetName(std::string_view episodeId) { return std::string(episodeId) + "_map"; }
    const EpisodeTiersShapeData& Shape() const { return EpisodeTiersShapeData::Get(ShapeIndex); }
    // All that have a tile, column by column.
    std::vector<TileIndex> Cells() const;
    // The cell has one.
    const EpisodeTile& Tile(const TileIndex& cell) const
    {
        return *Tiles[static_cast<std::size_t>(cell.X)][static_cast<std::size_t>(cell.Y)];
    }
};

// Throws where the city can't be played.
void from_json(const Json& json, EpisodeData& episode);

namespace detail {

using FindTileDataFault = std::string (*)(const std::string& json);
bool RegisterTileData(std::string_view tileId, FindTileDataFault findFault);

} // namespace detail

// The source of a record that belongs to tiles with this id says so, and every episode is checked for it:
//     REGISTER_TILE_DATA("chest", ChestTileCustomData);
#define REGISTER_TILE_DATA(tileId, Type)                                                                     \
    [[maybe_unused]] static const bool isTileData##Type =                                                    \
        ::game::detail::RegisterTileData(tileId, [](const std::string& json) -> std::string {                \
            return ::engine::FromJson<Type>(json).Error();                                                   \
        })

} // namespace game
