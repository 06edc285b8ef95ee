/*
 * Measures what a log call costs its caller while LogFiles takes a copy: formatting and queueing,
 * but not the writing on the other thread.
 */
#include "engine/device/LogFiles.h"
#include "engine/testing/TemporaryFolder.h"

#include <benchmark/benchmark.h>

namespace engine {
namespace {

void LogALine(benchmark::State& state)
{
    const testing::TemporaryFolder folder;
    const SystemClock clock;
    const LogFiles files(folder.Path(), clock);
    for (auto _ : state)
        game::Log::I("Kitchen", "The {} is ready for {} guests.", "soup", 12);
}
BENCHMARK(LogALine);

} // namespace
} // namespace engine
