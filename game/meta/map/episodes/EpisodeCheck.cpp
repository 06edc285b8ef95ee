/*
 * Walks the list of episodes and reports where a city's content is missing or contradicts its
 * document. CheckEpisodes() reads the list, finds the document of each listed city and hands it to
 * an EpisodeCheck, which looks first at the pictures of the city as a whole and then at its tiles
 * one by one. Findings go into the shared ContentCheck and don't end the run, so one pass can
 * report several. What a tile needs depends on the names that TileTemplates works out for it.
 */
#include "engine/assets/BundleStore.h"
#include "engine/assets/ContentCheck.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "engine/sound/Sound.h"
#include "meta/map/MapBackground.h"
#include "meta/map/episodes/EpisodeContentManager.h"
#include "meta/map/episodes/EpisodeData.h"
#include "meta/map/tiles/ConnectedTile.h"
#include "meta/map/tiles/HQTile.h"
#include "meta/map/tiles/LockTileVisual.h"
#include "meta/map/tiles/TileTemplates.h"
#include "meta/map/tiles/TileVisual.h"

#include <algorithm>

namespace game {

namespace {

// Checks that all content exists which the map looks up by name when it shows a city.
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
        // TileTemplates asks through the lambda which templates exist, so the names it settles on
        // follow from the content under check.
        const TileTemplates templates(
            _episode, tile, [this](std::string_view key) { return _check.Find<Template>(key) != nullptr; });
        // Developers see a tile without content in red, with an error in the log.
        if (templates.IsTemporary && _check.IsForDevelopers)
            return;
        _check.Expect<TileVisual>(tile.Id);
        if (tile.IsHQ()) {
            _check.Expect<HQTile>(templates.Kind);
        } else {
            _check.Expect<LockTileVisual>(templates.Plot);
            if (!templates.Emblem.empty())
                _check.Expect<Sprite>(templates.Emblem);
            CheckKind(tile, templates.Kind);
        }
        // The two values being equal is the fault: a ConnectedTile without a sibling_id gives true
        // == true, and a plain tile with one gives false == false. The sounds are looked up only
        // where both agree, because their names depend on which kind of tile it is.
        const bool isConnected = _check.Has<ConnectedTile>(templates.Kind);
        if (isConnected == tile.SiblingId.empty())
            _check.Refuse("{} {}", tile.Id,
                          isConnected ? "is a ConnectedTile and needs a sibling_id"
                                      : "has a sibling_id but is no ConnectedTile");
        else if (isConnected)
            CheckSounds(tile, templates.Kind);
        else
            _check.Expect<Sound>("sfx_tile_unlock_" + tile.Id);
    }

    // The city tour only works if exactly its landmarks are CityTourTiles.
    void CheckKind(const EpisodeTile& tile, const std::string& kind)
    {
        _check.Expect<Tile>(kind);
        const bool isLandmark = std::ranges::count(_episode.cityTourData.RequiredTileIDs, tile.Id) > 0;
        if (isLandmark != _check.Has<CityTourTile>(kind))
            _check.Refuse("{} {} a CityTourTile, as all in the tour are", tile.Id,
                          isLandmark ? "must be" : "can't be");
    }

    // Tiles that belong together have sounds of their own.
    void CheckSounds(const EpisodeTile& tile, const std::string& kind)
    {
        const std::vector<TileIndex> cells = _episode.Cells();
        // The tile itself is counted too: two tiles with the same sibling_id give 2, and each of
        // them then asks for the sounds of a group of two.
        const auto members = std::ranges::count_if(
            cells, [&](const TileIndex& cell) { return _episode.Tile(cell).SiblingId == tile.SiblingId; });
        // The result of Find() is used without a test, so this may only be called for a kind in
        // which Check() has found a ConnectedTile.
        _check.Find<Template>(kind)->Inspect([&](Object& copy) {
            for (const std::string& sound :
                 copy.Get<ConnectedTile>().SoundsOf(_episode.Id, static_cast<int>(members)))
                _check.Expect<Sound>(sound);
        });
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
        // Must be set before the city's document is looked up, so that a missing map is also
        // reported under the right id.
        check.Where = listed.Id;
        if (const auto* const episode = check.Find<EpisodeData>(EpisodeData::ToAssetName(listed.Id)))
            EpisodeCheck(check, *episode).Check();
        else
            check.Refuse("it has no map");
    }
}

REGISTER_CHECK(CheckEpisodes);

} // namespace

} // namespace game
