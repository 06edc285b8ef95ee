#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "devtools/AllocationCount.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/graphics/Screen.h"
#include "engine/testing/CaughtLog.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/episodes/MapData.h"
#include "testing/TestGame.h"

#include <algorithm>
#include <benchmark/benchmark.h>

namespace game {
namespace {

// The largest city, of which only the last house is missing.
class MeasuredMap {
public:
    MeasuredMap()
    {
        _game.BeginAtLevel(30);
        _game.Get<UserPrefs>().SetString("CurrentEpisode", "ep03_arctic");
        WaitForMap();
        // The headquarters lands.
        _game.RunFrames(400);
        Build();
        Reload();
        _game.RunFrames(400);
    }

    void Reload()
    {
        _game.Scenes().TryLoadScene(SceneType::Meta);
        WaitForMap();
    }
    void RunFrames(int count) { _game.RunFrames(count); }
    // Without what a graphics card does.
    void ListPictures()
    {
        Screen::Fill(_list);
        benchmark::DoNotOptimize(_list.Arrange().size());
    }

private:
    void WaitForMap()
    {
        if (!_game.RunUntilIn(SceneType::Meta))
            throw std::runtime_error("The map doesn't open.");
    }
    void Build()
    {
        Container& scene = _game.Scene();
        const MapData& map = scene.Get<MapData>();
        scene.Get<PlayerInventoryModel>().Money.Increment(100'000);
        while (map.GetTileCount() - map.GetUnlockedTileCount() > 1) {
            const auto next = std::ranges::find_if(map.Tiles(), [&](const TileData& tile) {
                return map.GetTileStatus(tile.tileIndex) == TileStatus::Locked;
            });
            scene.Get<EpisodeProgress>().UnlockTile(next->tileIndex);
        }
    }

    const engine::testing::CaughtLog _log;
    TestGame _game;
    DrawList _list;
};

void QuietMapFrame(benchmark::State& state)
{
    MeasuredMap map;
    map.ListPictures();
    const std::size_t before = AllocationCount();
    for (auto _ : state) {
        map.RunFrames(1);
        map.ListPictures();
    }
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(AllocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
    state.counters["MB"] = ReadMegabytes();
}
BENCHMARK(QuietMapFrame)->Unit(benchmark::kMillisecond);

void OpenLargestCity(benchmark::State& state)
{
    MeasuredMap map;
    for (auto _ : state) {
        map.Reload();
        state.PauseTiming();
        map.RunFrames(60);
        state.ResumeTiming();
    }
}
BENCHMARK(OpenLargestCity)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
