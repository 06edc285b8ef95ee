#pragma once

#include "economy/Reward.h"
#include "meta/map/episodes/EpisodeTiersShapeData.h"

#include <optional>

namespace game {

// A tile in an episode's document.
struct EpisodeTile {
    // The key of its template. Several tiles may have the same.
    std::string Id = column("id");
    // In money.
    int Cost = column("cost");
    // Tiles with the same one are parts of one building.
    std::string SiblingId = column("sibling_id");
    // Whether the tile stays in its cell. Other tiles of a tier are shuffled for each player.
    bool IsFixedPos = column("fixed_pos");
    JsonText CustomData = column("custom_data");

    bool IsHQ() const { return Id == "hq"; }
    // The tile's custom data as a T (see REGISTER_TILE_DATA). Nothing if it is missing or damaged.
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

// What the player gets for building a tile.
struct TileUnlockGains {
    std::vector<Reward> Rewards = column("rewards");
};

// What the player gets for building so many landmarks.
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
    // Changing the version makes players who have begun the city start it anew, with a refund.
    int Version = column("v", 1);
    int ShapeIndex = column("shape_index");
    // By X and Y; empty outside the shape.
    std::vector<std::vector<std::optional<EpisodeTile>>> Tiles = column("tiles");
    // For the finished city.
    std::vector<Reward> Rewards = column("complete_rewards");
    // For one tile, by its tier.
    std::vector<TileUnlockGains> TileGains = column("tile_gains");
    CityTourData cityTourData = column("city_tour");

    static std::string ToAssetName(std::string_view episodeId) { return std::string(episodeId) + "_map"; }
    const EpisodeTiersShapeData& Shape() const { return EpisodeTiersShapeData::Get(ShapeIndex); }
    // All that have a tile, column by column.
    std::vector<TileIndex> Cells() const;
    // The cell must have a tile.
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

// Put this into the source of the record that tiles with this id have as custom data. Every episode is then
// checked for it:
//     REGISTER_TILE_DATA("chest", ChestTileCustomData);
#define REGISTER_TILE_DATA(tileId, Type)                                                                     \
    [[maybe_unused]] static const bool isTileData##Type =                                                    \
        ::game::detail::RegisterTileData(tileId, [](const std::string& json) -> std::string {                \
            return ::engine::FromJson<Type>(json).Error();                                                   \
        })

} // namespace game
