/*
 * Measures the map in a whole test game: a frame in which nothing happens, the slowest frame after
 * a purchase, and the opening of the scene. Each benchmark builds its own `MeasuredMap`, whose
 * constructor brings the city close to completion before the timed loop begins. The labels put the
 * limits beside the results; the code doesn't compare them.
 */
#include "app/BuildData.h"
#include "app/persistence/Prefs.h"
#include "app/startup/SceneManager.h"
#include "devtools/AllocationCount.h"
#include "economy/PlayerInventoryModel.h"
#include "engine/graphics/Screen.h"
#include "engine/testing/CaughtLog.h"
#include "meta/map/MapManager.h"
#include "meta/map/episodes/EpisodeProgress.h"
#include "meta/map/episodes/MapData.h"
#include "testing/TestGame.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <ctime>

namespace game {
namespace {

// The largest city, in which only so many houses are missing.
class MeasuredMap {
public:
    explicit MeasuredMap(int missing = 1)
    {
        _game.BeginAtLevel(30);
        // Twice a minute a frame reports that the player is here, so it isn't quiet.
        _game.Get<BuildData>().HasEventLog = false;
        _game.Get<UserPrefs>().SetString("CurrentEpisode", "ep03_arctic");
        WaitForMap();
        // The headquarters lands.
        _game.RunFrames(400);
        _game.Scene().Get<PlayerInventoryModel>().Money.Increment(1'000'000);
        // Goes through the progress alone, not `MapManager`; the reload below then opens the map
        // with these houses in place.
        while (Map().GetMissingTileCount() > missing)
            _game.Scene().Get<EpisodeProgress>().UnlockTile(FindForSale());
        Reload();
        _game.RunFrames(400);
    }

    void Reload()
    {
        _game.Scenes().TryLoadScene(SceneType::Meta);
        WaitForMap();
    }
    void BuildOneMore()
    {
        if (!_game.Scene().Get<MapManager>().TryUnlockTile(FindForSale()))
            throw std::runtime_error("The tile can't be had.");
    }
    void RunFrames(int count) { _game.RunFrames(count); }
    // Without the graphics card's work.
    void ListPictures()
    {
        Screen::Fill(_list);
        // Keeps the compiler from dropping the arrangement, whose result nothing else uses.
        benchmark::DoNotOptimize(_list.Arrange().size());
    }

private:
    void WaitForMap()
    {
        if (!_game.RunUntilIn(SceneType::Meta))
            throw std::runtime_error("The map doesn't open.");
    }
    const MapData& Map() { return _game.Scene().Get<MapData>(); }
    TileIndex FindForSale()
    {
        // At least one tile must be `Locked`, or there is no element to take the index from.
        return std::ranges::find_if(Map().Tiles(),
                                    [&](const TileData& tile) {
                                        return Map().GetTileStatus(tile.tileIndex) == TileStatus::Locked;
                                    })
            ->tileIndex;
    }

    // Declared before the game, so it is constructed earlier and destroyed later.
    const engine::testing::CaughtLog _log;
    TestGame _game;
    DrawList _list;
};

void QuietMapFrame(benchmark::State& state)
{
    state.SetLabel("at most 0.1 ms, 0 allocations, 200 MB");
    MeasuredMap map;
    map.ListPictures();
    // The first listing is done before counting starts, so what it allocates once doesn't count.
    const std::size_t before = AllocationCount();
    for (auto _ : state) {
        map.RunFrames(1);
        map.ListPictures();
    }
    // Divided by the number of iterations, so it shows allocations per frame.
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(AllocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
    state.counters["MB"] = ReadMegabytes();
}
BENCHMARK(QuietMapFrame)->Unit(benchmark::kMillisecond);

// The slowest of the frames in which a house is paid, stored and built.
void BusiestMapFrame(benchmark::State& state)
{
    state.SetLabel("at most 1 ms");
    // Each iteration builds one house. With 10 iterations 11 are missing at the start, so one is
    // still missing after the last.
    MeasuredMap map(static_cast<int>(state.max_iterations) + 1);
    for (auto _ : state) {
        // Processor time, so that other programs on the machine don't count.
        std::clock_t slowest = 0;
        for (int i = 0; i < 120; ++i) {
            const std::clock_t start = std::clock();
            if (i == 0)
                map.BuildOneMore();
            map.RunFrames(1);
            map.ListPictures();
            slowest = std::max(slowest, std::clock() - start);
        }
        // Only this time is reported, so the 300 frames below stay out of the result.
        state.SetIterationTime(static_cast<double>(slowest) / CLOCKS_PER_SEC);
        // Waits until its neighbours are for sale.
        map.RunFrames(300);
    }
}
BENCHMARK(BusiestMapFrame)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(10);

void OpenLargestCity(benchmark::State& state)
{
    state.SetLabel("at most 300 ms");
    MeasuredMap map;
    for (auto _ : state) {
        map.Reload();
        // Only the reload is timed, not the frames that run between two of them.
        state.PauseTiming();
        map.RunFrames(60);
        state.ResumeTiming();
    }
}
BENCHMARK(OpenLargestCity)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
