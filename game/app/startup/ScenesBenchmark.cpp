/*
 * Times three waits of the player: for the first frame, for the map after a start, and for a level
 * from the map. The first two build a new TestGame in each round, the last keeps one game and
 * times only the way into the level.
 */
#include "app/startup/SceneManager.h"
#include "engine/testing/CaughtLog.h"
#include "testing/TestGame.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

// Measured from the start of the game's own code, without waiting for frames.
void StartToFirstPicture(benchmark::State& state)
{
    state.SetLabel("at most 150 ms");
    const engine::testing::CaughtLog log;
    for (auto _ : state) {
        TestGame game;
        game.RunFrames(1);
    }
}
BENCHMARK(StartToFirstPicture)->Unit(benchmark::kMillisecond);

void StartToMap(benchmark::State& state)
{
    state.SetLabel("at most 300 ms");
    const engine::testing::CaughtLog log;
    for (auto _ : state) {
        TestGame game;
        // ChooseFirstScene sends a player at level index 1 straight into a level, so the wait for
        // the map needs a later one.
        game.BeginAtLevel(2);
        if (!game.RunUntilIn(SceneType::Meta))
            state.SkipWithError("There is no map.");
    }
}
BENCHMARK(StartToMap)->Unit(benchmark::kMillisecond);

void MapToLevel(benchmark::State& state)
{
    state.SetLabel("at most 100 ms");
    const engine::testing::CaughtLog log;
    TestGame game;
    game.BeginAtLevel(2);
    bool isReady = game.RunUntilIn(SceneType::Meta);
    for (auto _ : state) {
        state.PauseTiming();
        // Lets the loading view go, untimed. Until then TryLoadScene would refuse the request.
        game.RunFrames(20);
        state.ResumeTiming();
        game.Scenes().TryLoadScene(SceneType::Game);
        isReady &= game.RunUntilIn(SceneType::Game);
        state.PauseTiming();
        game.RunFrames(20);
        game.Scenes().TryLoadScene(SceneType::Meta);
        isReady &= game.RunUntilIn(SceneType::Meta);
        state.ResumeTiming();
    }
    if (!isReady)
        state.SkipWithError("A scene is missing.");
}
BENCHMARK(MapToLevel)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
