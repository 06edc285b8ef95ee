/*
 * Lays out an episode's tiles for one player and combines them with the stored status to answer
 * questions about the city. Initialize copies the tiles cell by cell and then shuffles them, so it
 * must run before the other methods. The arrangement is worked out anew from the episode and the
 * seed each time.
 */
#include "meta/map/episodes/MapData.h"

#include "engine/Random.h"

#include <algorithm>

namespace game {

void MapData::Initialize(const EpisodeData& episode, const Stored<EpisodeStatusData>& status)
{
    _episode = &episode;
    _status = status;
    _tiles.clear();
    for (const TileIndex& cell : episode.Cells())
        _tiles.push_back({episode.Tile(cell), cell});
    ShuffleTiles(status->ShuffleSeed);
}

// Each player has a city of their own, but the same rings. It has to be the same one every time, so the order
// of the draws never changes.
void MapData::ShuffleTiles(int seed)
{
    // The generator is shared, so its state is put back at the end. Otherwise building a city
    // would change later draws elsewhere.
    const Random::State random = Random::GetState();
    Random::Seed(seed);
    for (const EpisodeTiersShapeData::Tier& tier : Shape().GetTierIndices()) {
        std::vector<EpisodeTile*> movable;
        for (const TileIndex& cell : tier.Cells)
            if (TileData& tile = At(cell); !tile.IsFixedPos)
                movable.push_back(&tile);
        const int count = static_cast<int>(movable.size());
        for (int i = 0; i < count; ++i) {
            // Range leaves out its upper end. Of 3 tiles, the first draw picks from 0 to 2 and the
            // second from 1 to 2, so a tile can also stay put.
            const int other = Random::Range(i, count);
            // Swaps only the EpisodeTile part. The tileIndex stays where it is, so _tiles keeps
            // its order by cell.
            std::swap(*movable[static_cast<std::size_t>(i)], *movable[static_cast<std::size_t>(other)]);
        }
    }
    Random::SetState(random);
}

TileData& MapData::At(const TileIndex& cell)
{
    return *std::ranges::find(_tiles, cell, &TileData::tileIndex);
}

const TileData* MapData::operator[](const TileIndex& cell) const
{
    const auto tile = std::ranges::find(_tiles, cell, &TileData::tileIndex);
    return tile != _tiles.end() ? &*tile : nullptr;
}

const TileData* MapData::FindTile(std::string_view id) const
{
    const auto tile = std::ranges::find(_tiles, id, &TileData::Id);
    return tile != _tiles.end() ? &*tile : nullptr;
}

int MapData::GetUnlockedTileCount() const
{
    // The status counts the headquarters too: with it and three others unlocked, it says 4 and
    // this returns 3.
    return _status->GetUnlockedTileCount() - (IsUnlocked(HQ().tileIndex) ? 1 : 0);
}

const std::vector<Reward>& MapData::GetTileUnlockGains(int tier) const
{
    // Static, because the method returns a reference that must stay valid after the call.
    static const std::vector<Reward> nothing;
    return tier >= 0 ? _episode->TileGains[static_cast<std::size_t>(tier)].Rewards : nothing;
}

} // namespace game
