#include "board/level/Level.h"
#include "testing/TestBoard.h"

#include <benchmark/benchmark.h>
#include <cstdlib>
#include <new>

namespace {

std::size_t allocations = 0;

} // namespace

void* operator new(std::size_t size)
{
    ++allocations;
    if (void* const memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept
{
    std::free(memory);
}

void operator delete(void* memory, std::size_t) noexcept
{
    std::free(memory);
}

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
    const std::size_t before = allocations;
    for (auto _ : state)
        board.Run();
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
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
        const std::size_t before = allocations;
        state.ResumeTiming();
        board.Run();
        count += allocations - before;
    }
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(count), benchmark::Counter::kAvgIterations);
}
BENCHMARK(BusyFrame)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
