/*
 * Ships two made-up cities as bundles and opens the map on them. The constructor writes the list
 * of episodes and a document for each city, and a test may replace a document with ShipCity before
 * it calls Load. Load builds a new scene with the episode services, and Map reaches into the
 * latest one, so it needs a Load first.
 */
#include "testing/TestCity.h"

#include "engine/assets/BundleStore.h"
#include "engine/container/SignalBus.h"
#include "meta/map/episodes/EpisodeLoader.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/episodes/EpisodeServices.h"
#include "meta/map/episodes/MapData.h"

#include <fmt/format.h>

namespace game {

TestCity::TestCity(Fill fill) : _fill(std::move(fill))
{
    ShipBundle("episode_list",
               {std::pair("episodes.data.json",
                          R"([{"id": "ep01_ny"}, {"id": "ep02_tokyo", "bundles": ["shared_tiles"]}])")});
    // The list names this bundle for "ep02_tokyo", so it is shipped as well, though without files.
    ShipBundle("shared_tiles");
    for (const char* episode : {"ep01_ny", "ep02_tokyo"})
        ShipCity(episode, Document(episode));
}

Json TestCity::Document(std::string_view episodeId)
{
    // Three columns of three, indexed x first: x = 2, y = 0 is "tile_20". The centre is the
    // headquarters and has no cost. An element starts as null and turns into an array when it is
    // first indexed.
    Json tiles = Json::array();
    for (int x = 0; x < 3; ++x)
        for (int y = 0; y < 3; ++y)
            tiles[static_cast<std::size_t>(x)][static_cast<std::size_t>(y)] =
                x == 1 && y == 1 ? Json{{"id", "hq"}}
                                 : Json{{"id", fmt::format("tile_{}{}", x, y)}, {"cost", 100}};
    const auto pay = [](int coins) {
        return Json::array({
            {{"reward_type", "coin"}, {"amount", coins}}
        });
    };
    return {
        {"id",               episodeId                                                                    },
        {"v",                2                                                                            },
        {"shape_index",      1                                                                            },
        {"tiles",            tiles                                                                        },
        {"complete_rewards", pay(1000)                                                                    },
        {"tile_gains",       {{{"rewards", pay(1)}}, {{"rewards", pay(10)}}, {{"rewards", Json::array()}}}},
        {"city_tour",        {{"required_tiles", {"tile_22", "tile_01"}}, {"all_rewards", Json::array()}} },
    };
}

void TestCity::ShipCity(std::string_view episodeId, const Json& document)
{
    ShipBundle(fmt::format("episode_{}", episodeId),
               {std::pair(fmt::format("{}_map.episode.json", episodeId), document.dump())});
}

bool TestCity::Load()
{
    BundleStore& bundles = TestProcess::Get<BundleStore>();
    // The list is loaded once per process; a later Load goes straight on to a new scene. A missing
    // list throws, whereas a city that can't be loaded gives false.
    if (!bundles.IsLoaded("episode_list") &&
        !bundles.LoadNow("episode_list", folders.Content / "episode_list"))
        throw std::runtime_error("Can't load the list of episodes.");
    _map = &AddScene();
    // The signals, the services and the test's own additions all go in before the container is
    // opened.
    _map->Signals().Declare<AnalyticsEpisodeCompleteSignal>();
    _map->Signals().Declare<AnalyticsTileUnlockSignal>();
    BindEpisodes(*_map);
    if (_fill)
        _fill(*_map);
    _map->Open();
    const Task<bool> load = Map<EpisodeLoader>().Load();
    // The result is asked for only if the task finished in time.
    return WaitUntil([&] { return load.IsFinished(); }) && load.Result();
}

void TestCity::BuildAllBut(int count)
{
    const auto find = [this](TileStatus status) {
        return std::ranges::find(Map<MapData>().Tiles(), status, [this](const TileData& tile) {
            return Map<MapData>().GetTileStatus(tile.tileIndex);
        });
    };
    // The headquarters comes first. If no more than `count` tiles are missing after that, nothing
    // else is built.
    if (!Map<MapData>().IsUnlocked(Map<MapData>().HQ().tileIndex))
        Map<EpisodeProgress>().UnlockTile(Map<MapData>().HQ().tileIndex);
    // Looks for a Locked tile anew in each round, because an unlocked tile changes the statuses.
    // It relies on finding one while too many tiles are missing.
    while (Map<MapData>().GetMissingTileCount() > count)
        Map<EpisodeProgress>().UnlockTile(find(TileStatus::Locked)->tileIndex);
}

} // namespace game
