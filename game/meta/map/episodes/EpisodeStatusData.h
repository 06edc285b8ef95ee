#pragma once

#include "engine/data/Record.h"
#include "meta/map/episodes/TileIndex.h"

#include <map>

namespace game {

using namespace engine;

struct EpisodeData;

enum class TileStatus {
    // None of its neighbours is built.
    Hidden,
    // For sale.
    Locked,
    // Built.
    Unlocked
};

// What a player has built of a city. The player's database has one for each city, and its JSON travels to the
// server and back.
struct EpisodeStatusData {
    std::string Id = key("id");
    // By their cells, all that have a tile.
    std::map<std::string, TileStatus> TilesStatus = column("tiles");
    // Nobody writes it any more, but the server expects it.
    std::map<std::string, Value> TilesServerData = column("tiles_data");
    // Where the tiles of each tier stand in this player's city.
    int ShuffleSeed = column("shuffle_seed");
    // Of the episode.
    int Version = column("v");

    // A city of which nothing is built.
    static EpisodeStatusData CreateFrom(const EpisodeData& episode);

    // Whether it can belong to the episode: it has the same version and the same cells.
    bool Fits(const EpisodeData& episode) const;
    TileStatus GetTileStatus(const TileIndex& cell) const { return TilesStatus.at(cell.ToString()); }
    // The headquarters included.
    int GetUnlockedTileCount() const;
};

} // namespace game
