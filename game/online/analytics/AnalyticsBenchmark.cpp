#include "board/level/LastPlayedLevelData.h"
#include "board/level/LevelReports.h"
#include "engine/container/SignalBus.h"
#include "engine/testing/CaughtLog.h"
#include "testing/TestGame.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

// A player on the map of the real game.
struct Player {
    Player()
    {
        game.BeginAtLevel(12);
        isReady = game.RunUntilIn(SceneType::Meta);
    }

    const engine::testing::CaughtLog log;
    TestGame game;
    bool isReady = false;
};

// The longest of the reports, in the frame in which a level ends.
void ReportLevelEnd(benchmark::State& state)
{
    Player player;
    const auto& level = player.game.Scene().Get<LastPlayedLevelData>();
    for (auto _ : state)
        player.game.Scene().Signals().Fire(AnalyticsLevelEndSignal{GameFinishState::Quit, level});
    if (!player.isReady)
        state.SkipWithError("There is no map.");
}
BENCHMARK(ReportLevelEnd)->Unit(benchmark::kMicrosecond);

// All that happens when the player turns away and comes back.
void LeaveAndReturn(benchmark::State& state)
{
    Player player;
    for (auto _ : state) {
        player.game.lifecycle.SetFocused(false);
        player.game.lifecycle.SetFocused(true);
    }
    if (!player.isReady)
        state.SkipWithError("There is no map.");
}
BENCHMARK(LeaveAndReturn)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
