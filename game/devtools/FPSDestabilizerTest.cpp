/*
 * Runs the destabilizer in a test process and reads the resulting rate off the process's frame
 * clock after every frame. One process serves all the phases, so each starts from the state that
 * the one before has left.
 */
#include "devtools/FPSDestabilizer.h"

#include "testing/TestProcess.h"

#include <gtest/gtest.h>
#include <set>

namespace game {
namespace {

TEST(FPSDestabilizer, ChangesTheFrameRateUntilItIsSwitchedOff)
{
    TestProcess process([](Container& container) { container.Add<FPSDestabilizer>(); });
    auto& destabilizer = process.Get<FPSDestabilizer>();
    // A set drops repeated rates: its size counts the different ones, and its two ends are the
    // lowest and the highest.
    const auto findRates = [&](int frames) {
        std::set<int> rates;
        for (int i = 0; i < frames; ++i) {
            process.Run();
            rates.insert(process.frameClock.Rate());
        }
        return rates;
    };

    destabilizer.SetUnstableFPS(0, 120);
    destabilizer.SetActive(true);
    const std::set<int> rates = findRates(200);
    EXPECT_GT(rates.size(), 20u);
    EXPECT_GE(*rates.begin(), 1);
    EXPECT_LE(*rates.rbegin(), 60);

    // If Min is above Max, Min counts for the rate and Max for the duration.
    destabilizer.SetUnstableFPS(30, 10);
    destabilizer.SetUnstableDuration({.Min = 5s, .Max = 1s});
    destabilizer.SetStableDuration({.Min = 1s, .Max = 1s});
    // Restarts with the new settings.
    destabilizer.SetActive(true);
    // The first 40 frames all stay at 30, and the change to 60 falls within the next 40.
    EXPECT_EQ(findRates(40), std::set{30});
    EXPECT_EQ(findRates(40), (std::set{30, 60}));

    destabilizer.SetActive(false);
    EXPECT_EQ(findRates(200), std::set{60});
}

} // namespace
} // namespace game
