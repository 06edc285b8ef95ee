#include "devtools/AllocationCount.h"
#include "economy/RewardManager.h"
#include "economy/rewards/RewardDistributeSystem.h"
#include "economy/rewards/RewardVisual.h"
#include "engine/graphics/Screen.h"
#include "testing/TestGame.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <ctime>

namespace game {
namespace {

// The slowest frame while a burst of money and five other rewards fly over the map. The flights allocate
// nothing; the counted allocations come from log lines and from the texts of the counters.
void BusiestRewardFrame(benchmark::State& state)
{
    state.SetLabel("at most 1 ms");
    const std::vector<Reward> rewards{
        {RewardTypes::Money,  12500},
        {RewardTypes::Coin,   250  },
        {RewardTypes::XP,     40   },
        {RewardTypes::Energy, 40   },
        {RewardTypes::Hammer, 1    },
        {RewardTypes::Rocket, 1    }
    };
    TestGame game;
    game.BeginAtLevel(5);
    if (!game.RunUntilIn(SceneType::Meta))
        state.SkipWithError("There is no map.");
    // The headquarters lands first.
    game.RunFrames(600);

    DrawList list;
    std::size_t allocations = 0;
    const auto fly = [&] {
        auto& show = game.Scene().Get<RewardDistributeSystem>();
        game.Scene().Get<RewardManager>().GiveRewards(rewards, {}, Grant::Unclaimed);
        const Task<> flight = show.CollectRewards(show.DistributeRewards(rewards), 0s);
        const std::size_t before = AllocationCount();
        // Processor time, without other programs.
        std::clock_t slowest = 0;
        for (int i = 0; i < 240; ++i) {
            const std::clock_t start = std::clock();
            game.RunFrames(1);
            Screen::Fill(list);
            benchmark::DoNotOptimize(list.Arrange().size());
            slowest = std::max(slowest, std::clock() - start);
        }
        allocations = AllocationCount() - before;
        return slowest;
    };
    fly();
    for (auto _ : state)
        state.SetIterationTime(static_cast<double>(fly()) / CLOCKS_PER_SEC);
    state.counters["allocations"] = static_cast<double>(allocations);
}
BENCHMARK(BusiestRewardFrame)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(10);

} // namespace
} // namespace game
