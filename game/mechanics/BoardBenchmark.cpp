#include "board/level/Level.h"
#include "devtools/AllocationCount.h"
#include "testing/TestBoard.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

const DrawnLevel fullBoard{.Board = "?????????\n?????????\n?????????\n?????????\n?????????\n?????????\n"
                                    "?????????\n?????????\n?????????\n?????????\n?????????\n",
                           .Groups = {"RYWBG"}};

// The rules alone, without anything that is drawn.
void QuietFrame(benchmark::State& state)
{
    TestBoard board(fullBoard);
    board.FindMoves();
    const std::size_t before = AllocationCount();
    for (auto _ : state)
        board.Run();
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(AllocationCount() - before),
                                                       benchmark::Counter::kAvgIterations);
}
BENCHMARK(QuietFrame)->Unit(benchmark::kMicrosecond);

// Everything falls, and cascades pop.
void BusyFrame(benchmark::State& state)
{
    TestBoard board(fullBoard);
    board.FindMoves();
    std::size_t count = 0;
    for (auto _ : state) {
        state.PauseTiming();
        for (int x = 0; x < 9; ++x)
            board.Get<Level>().PopFirstAvailable({x, 10}, board.Cause());
        const std::size_t before = AllocationCount();
        state.ResumeTiming();
        board.Run();
        count += AllocationCount() - before;
    }
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(count), benchmark::Counter::kAvgIterations);
}
BENCHMARK(BusyFrame)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
