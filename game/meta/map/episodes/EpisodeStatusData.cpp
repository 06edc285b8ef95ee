/*
 * Creates the stored state of a city, decides whether a stored one still matches its episode, and
 * counts what is built. Cells are compared by their text form, which is the key in the map.
 */
#include "meta/map/episodes/EpisodeStatusData.h"

#include "engine/Random.h"
#include "meta/map/episodes/EpisodeData.h"

#include <algorithm>

namespace game {

namespace {

constexpr int SeedCount = 1'000'000;

} // namespace

EpisodeStatusData EpisodeStatusData::CreateFrom(const EpisodeData& episode)
{
    EpisodeStatusData status{
        .Id = episode.Id, .ShuffleSeed = Random::Range(0, SeedCount), .Version = episode.Version};
    for (const TileIndex& cell : episode.Cells())
        status.TilesStatus[cell.ToString()] = TileStatus::Hidden;
    return status;
}

// Equal sizes and every cell found mean the same set of cells, since keys are unique. The range
// check matters because a status read from storage or JSON can be any number.
bool EpisodeStatusData::Fits(const EpisodeData& episode) const
{
    const std::vector<TileIndex> cells = episode.Cells();
    return Id == episode.Id && Version == episode.Version && TilesStatus.size() == cells.size() &&
           std::ranges::all_of(cells, [this](const TileIndex& cell) {
               const auto tile = TilesStatus.find(cell.ToString());
               return tile != TilesStatus.end() && tile->second >= TileStatus::Hidden &&
                      tile->second <= TileStatus::Unlocked;
           });
}

int EpisodeStatusData::GetUnlockedTileCount() const
{
    return static_cast<int>(
        std::ranges::count(TilesStatus, TileStatus::Unlocked, [](const auto& tile) { return tile.second; }));
}

} // namespace game
