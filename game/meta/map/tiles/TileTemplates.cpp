/*
 * Chooses template keys for a tile by asking which ones exist. A tile's own templates win over
 * shared ones, and a missing building overrides the kind, even if the tile has one of its own.
 */
#include "meta/map/tiles/TileTemplates.h"

#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/EpisodeData.h"

#include <algorithm>

namespace game {

TileTemplates::TileTemplates(const EpisodeData& episode, const EpisodeTile& tile,
                             const std::function<bool(std::string_view)>& exists)
    : Building(tile.Id), IsTemporary(!exists(tile.Id))
{
    const bool isLandmark = std::ranges::count(episode.cityTourData.RequiredTileIDs, tile.Id) > 0;
    const std::string ownKind = tile.Id + "_tile", ownPlot = tile.Id + "_locked";
    Kind = exists(ownKind) ? ownKind : isLandmark ? "city_tour_tile" : "tile";
    if (IsTemporary) {
        Kind = "temporary_tile";
        Building = "temporary_building";
    }
    // The headquarters is never for sale, so Plot and Emblem stay empty.
    if (tile.IsHQ())
        return;
    Plot = exists(ownPlot) ? ownPlot : EpisodeContentManager::LockTileVisualAssetName(episode.Id);
    // Only the episode's shared plot needs a picture to tell the tiles apart.
    if (Plot != ownPlot && !IsTemporary)
        Emblem = tile.Id + "_emblem";
}

} // namespace game
