/*
 * Measures how long it takes to read one of a hundred prefs, and to change one and flush it.
 */
#include "app/persistence/Prefs.h"

#include "testing/TestProcess.h"

#include <benchmark/benchmark.h>

namespace game {
namespace {

struct Player : TestProcess {
    Player()
    {
        for (int i = 0; i < 100; ++i)
            prefs.SetInt("bet_unlocked_x" + std::to_string(i), i);
    }

    UserPrefs& prefs = Get<UserPrefs>();
};

void PrefsRead(benchmark::State& state)
{
    Player player;
    for (auto _ : state)
        benchmark::DoNotOptimize(player.prefs.GetInt("bet_unlocked_x50"));
}
BENCHMARK(PrefsRead);

void PrefsWriteToTheDisk(benchmark::State& state)
{
    Player player;
    int i = 0;
    for (auto _ : state) {
        // The value has to change in each round, since ForceFlush returns at once if no key is
        // noted.
        player.prefs.SetInt("bet_unlocked_x50", ++i);
        player.prefs.ForceFlush();
    }
}
BENCHMARK(PrefsWriteToTheDisk);

} // namespace
} // namespace game
