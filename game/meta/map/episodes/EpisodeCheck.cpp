#include "engine/assets/BundleStore.h"
#include "engine/assets/ContentCheck.h"
#include "engine/graphics/Sprite.h"
#include "engine/sound/Sound.h"
#include "meta/map/MapBackground.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/EpisodeData.h"
#include "meta/map/tiles/ConnectedTile.h"
#include "meta/map/tiles/HQTile.h"
#include "meta/map/tiles/LockTileVisual.h"
#include "meta/map/tiles/TileVisual.h"

#include <algorithm>

namespace game {

namespace {

// All that the map asks for by name when it shows a city.
class EpisodeCheck {
public:
    EpisodeCheck(ContentCheck& check, const EpisodeData& episode) : _check(check), _episode(episode) {}

    void Check()
    {
        _check.Expect<MapBackground>(_episode.Id);
        for (const char* picture : {"_episode_progress_background", "_episode_preview_image",
                                    "_episode_city_tour_button", "_episode_city_tour_background"})
            _check.Expect<Sprite>(_episode.Id + picture);
        for (const std::string& landmark : _episode.cityTourData.RequiredTileIDs)
            _check.Expect<Sprite>(landmark + "_thumbnail");
        for (const TileIndex& cell : _episode.Cells())
            Check(_episode.Tile(cell));
    }

private:
    void Check(const EpisodeTile& tile)
    {
        _check.Expect<TileVisual>(tile.Id);
        const std::string kind = tile.Id + "_tile", ownPlot = tile.Id + "_locked";
        // Tiles that belong together have sounds of their own.
        if (!_check.Has<ConnectedTile>(kind))
            _check.Expect<Sound>("sfx_tile_unlock_" + tile.Id);
        if (tile.IsHQ())
            _check.Expect<HQTile>(kind);
        else if (_check.Find<Template>(kind) != nullptr)
            CheckKind(tile, kind);
        if (tile.IsHQ())
            return;
        if (_check.Find<Template>(ownPlot) != nullptr) {
            _check.Expect<LockTileVisual>(ownPlot);
        } else {
            _check.Expect<LockTileVisual>(EpisodeContentManager::LockTileVisualAssetName(_episode.Id));
            _check.Expect<Sprite>(tile.Id + "_emblem");
        }
    }

    // The city tour counts on all that belong to it, and on no others.
    void CheckKind(const EpisodeTile& tile, const std::string& kind)
    {
        _check.Expect<Tile>(kind);
        const bool isLandmark = std::ranges::count(_episode.cityTourData.RequiredTileIDs, tile.Id) > 0;
        if (isLandmark != _check.Has<CityTourTile>(kind))
            _check.Refuse("{} {} a CityTourTile, as all in the tour are", tile.Id,
                          isLandmark ? "must be" : "can't be");
    }

    ContentCheck& _check;
    const EpisodeData& _episode;
};

void CheckEpisodes(ContentCheck& check)
{
    const auto* const list = check.Find<TextAsset>(EpisodeContentManager::ListKey);
    if (list == nullptr)
        return;
    for (const EpisodeMetaData& listed : EpisodeContentManager::ReadList(list->Text)) {
        check.Place = listed.Id;
        if (const auto* const episode = check.Find<EpisodeData>(EpisodeData::ToAssetName(listed.Id)))
            EpisodeCheck(check, *episode).Check();
        else
            check.Refuse("it has no map");
    }
}

REGISTER_CHECK(CheckEpisodes);

} // namespace

} // namespace game
