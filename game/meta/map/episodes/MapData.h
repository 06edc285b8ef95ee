#pragma once

#include "engine/storage/Database.h"
#include "meta/map/episodes/EpisodeData.h"
#include "meta/map/episodes/EpisodeStatusData.h"

namespace game {

// The player's city: the episode's tiles where they stand in it, and what is built of them.
class MapData {
public:
    // `status` must fit the episode (see EpisodeStatusData::Fits), and `episode` must outlive this object.
    void Initialize(const EpisodeData& episode, const Stored<EpisodeStatusData>& status);

    const std::string& Id() const { return _episode->Id; }
    const EpisodeData& Episode() const { return *_episode; }
    const Stored<EpisodeStatusData>& Status() const { return _status; }
    const EpisodeTiersShapeData& Shape() const { return _episode->Shape(); }

    // Column by column.
    const std::vector<TileData>& Tiles() const { return _tiles; }
    // Null where there is none.
    const TileData* operator[](const TileIndex& cell) const;
    const TileData& HQ() const { return *(*this)[Shape().GetHQIndex()]; }
    // The first one with that id, or null.
    const TileData* FindTile(std::string_view id) const;

    // The cell must have a tile.
    TileStatus GetTileStatus(const TileIndex& cell) const { return _status->GetTileStatus(cell); }
    bool IsUnlocked(const TileIndex& cell) const { return GetTileStatus(cell) == TileStatus::Unlocked; }
    bool IsAllTilesUnlocked() const { return _status->IsComplete(); }

    // All without the headquarters. The missing ones are those that aren't built yet.
    int GetTileCount() const { return Shape().GetTierTileCount(); }
    int GetUnlockedTileCount() const;
    int GetMissingTileCount() const { return GetTileCount() - GetUnlockedTileCount(); }

    // For one tile of the tier. Empty for the headquarters.
    const std::vector<Reward>& GetTileUnlockGains(int tier) const;

private:
    void ShuffleTiles(int seed);
    TileData& At(const TileIndex& cell);

    const EpisodeData* _episode = nullptr;
    Stored<EpisodeStatusData> _status;
    std::vector<TileData> _tiles;
};

} // namespace game
