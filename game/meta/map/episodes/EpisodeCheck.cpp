#include "engine/Log.h"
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
    EpisodeCheck(BundleStore& bundles, const EpisodeData& episode) : _bundles(bundles), _episode(episode) {}

    void Check()
    {
        Need<MapBackground>(_episode.Id);
        for (const TileIndex& cell : _episode.Cells())
            Check(_episode.Tile(cell));
    }

private:
    void Check(const EpisodeTile& tile)
    {
        Need<TileVisual>(tile.Id);
        const std::string kind = tile.Id + "_tile", ownPlot = tile.Id + "_locked";
        // Tiles that belong together have sounds of their own.
        if (!Has<ConnectedTile>(kind))
            Need<Sound>("sfx_tile_unlock_" + tile.Id);
        if (tile.IsHQ())
            Need<HQTile>(kind);
        else if (_bundles.Find<Template>(kind) != nullptr)
            Need<Tile>(kind);
        if (tile.IsHQ())
            return;
        if (_bundles.Find<Template>(ownPlot) != nullptr) {
            Need<LockTileVisual>(ownPlot);
        } else {
            Need<LockTileVisual>(EpisodeContentManager::LockTileVisualAssetName(_episode.Id));
            Need<Sprite>(tile.Id + "_emblem");
        }
    }

    // An asset, or a template with such a component.
    template <class T> bool Has(const std::string& key)
    {
        if constexpr (std::is_base_of_v<Component, T>) {
            const auto* const found = _bundles.Find<Template>(key);
            return found != nullptr && std::ranges::any_of(found->Parts(), [](const Template::Part& part) {
                       return part.Type->Is(TagOf<T>());
                   });
        } else {
            return _bundles.Find<T>(key) != nullptr;
        }
    }
    template <class T> void Need(const std::string& key)
    {
        if (!Has<T>(key))
            Log::E("Episode", "{} needs a {} '{}'.", _episode.Id, NameOf<T>(), key);
    }

    BundleStore& _bundles;
    const EpisodeData& _episode;
};

void CheckEpisodes(BundleStore& bundles)
{
    const auto* const list = bundles.Find<TextAsset>(EpisodeContentManager::ListKey);
    if (list == nullptr)
        return;
    for (const EpisodeMetaData& listed : EpisodeContentManager::ReadList(list->Text))
        if (const auto* const episode = bundles.Find<EpisodeData>(EpisodeData::ToAssetName(listed.Id)))
            EpisodeCheck(bundles, *episode).Check();
        else
            Log::E("Episode", "{} has no map.", listed.Id);
}

REGISTER_CONTENT_CHECK(CheckEpisodes);

} // namespace

} // namespace game
