/*
 * Measures what a step of the board costs when nothing happens, when a row is popped, and when
 * obstacles are hit over and over. The first two also report the allocations of each iteration, as
 * the difference of a running count. The last one measures time by itself and reports the slowest
 * step instead of the average one.
 */
#include "board/level/Level.h"
#include "board/transactions/PopTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "devtools/AllocationCount.h"
#include "testing/TestBoard.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <ctime>

namespace game {
namespace {

// Nine columns and twelve rows, so the rows are 0 to 11.
const DrawnLevel fullBoard{.Board = "?????????\n?????????\n?????????\n?????????\n?????????\n?????????\n"
                                    "?????????\n?????????\n?????????\n?????????\n?????????\n",
                           .Groups = {"RYWBG"}};

// The rules alone, without anything that is drawn.
void QuietFrame(benchmark::State& state)
{
    TestBoard board(fullBoard);
    board.FindMoves();
    // Read after the setup, so building the board and finding its moves don't count. The counter
    // divides by the iterations: 500 allocations in 1000 iterations show as 0.5.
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
        // The pops are left out of both measurements: the clock stands still, and the allocations
        // are counted from after the pops.
        state.PauseTiming();
        // Row 10 is the last but one, so nearly the whole board lies above the gap.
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

const DrawnLevel boardOfObstacles{.Board =
                                      "E?E?E?E?E\n%?%?%?%?%\nS>>>>?S>>\n?????????\nE?E?E?E?E\n%?%?%?%?%\n"
                                      "S>>>>?S>>\n?????????\nS>>>>>>>>\n?????????\n?????????\n",
                                  .Underlays = {".........\n.........\n.........\n.........\n.........\n"
                                                ".........\n.........\n.........\n.........\n.........\n"
                                                "JJJJJJJJJ\n"},
                                  .Groups = {"RYWBG"}};

// The slowest frame of ten seconds in which everything is hit again and again.
void BusiestObstacleFrame(benchmark::State& state)
{
    // Only a text beside the result; a slower frame doesn't make the benchmark fail.
    state.SetLabel("at most 1 ms");
    for (auto _ : state) {
        TestBoard board(boardOfObstacles, TestBoard::Content::Shipped);
        board.FindMoves();
        std::clock_t slowest = 0;
        for (int i = 0; i < 600; ++i) {
            // Every twentieth of the 600 frames hits all 99 cells, which makes 30 rounds. One
            // source serves the whole round.
            if (i % 20 == 0) {
                const PopSource source(board.Get<TransactionManager>().CreateTransaction<PopTransaction>());
                for (int x = 0; x < 9; ++x)
                    for (int y = 0; y < 11; ++y)
                        board.Get<Level>().PopFirstAvailable({x, y}, source);
            }
            // Processor time, without other programs.
            const std::clock_t start = std::clock();
            board.Run();
            slowest = std::max(slowest, std::clock() - start);
        }
        // Replaces the measured time of the iteration, setup included, with that of its slowest
        // frame.
        state.SetIterationTime(static_cast<double>(slowest) / CLOCKS_PER_SEC);
    }
}
// UseManualTime makes the benchmark use SetIterationTime. The number of iterations is fixed, since
// each one plays a whole game of 600 frames.
BENCHMARK(BusiestObstacleFrame)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(5);

} // namespace
} // namespace game
