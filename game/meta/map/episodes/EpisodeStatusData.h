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

// The state of a player's city. His database has one record per city, and the server keeps a copy as JSON.
struct EpisodeStatusData {
    std::string Id = key("id");
    // The status of each tile, by TileIndex::ToString() of its cell.
    std::map<std::string, TileStatus> TilesStatus = column("tiles");
    // Unused, but the server expects this field.
    std::map<std::string, Value> TilesServerData = column("tiles_data");
    // Seed with which MapData shuffles the tiles of each tier.
    int ShuffleSeed = column("shuffle_seed");
    // EpisodeData::Version when the player began the city.
    int Version = column("v");

    // A city of which nothing is built.
    static EpisodeStatusData CreateFrom(const EpisodeData& episode);

    // Whether it can belong to the episode: it has the same version and the same cells.
    bool Fits(const EpisodeData& episode) const;
    TileStatus GetTileStatus(const TileIndex& cell) const { return TilesStatus.at(cell.ToString()); }
    // The headquarters included.
    int GetUnlockedTileCount() const;
    bool IsComplete() const { return GetUnlockedTileCount() == static_cast<int>(TilesStatus.size()); }
};

} // namespace game
