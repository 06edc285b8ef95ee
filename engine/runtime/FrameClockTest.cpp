#include "engine/runtime/FrameClock.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

TEST(FrameClock, SpacesTremblingFramesEvenlyAndLosesNoTime)
{
    FrameClock clock(FrameClock::Mode::RealTime);
    // A screen that is a little slower than the game, with a system that wakes us up to 4 ms late.
    const auto timeOfFrame = [](int i) { return i / 59.5 + 0.002 * (1 + std::sin(i * i)); };
    double given = 0;
    float shortest = 1, longest = 0;
    for (int i = 1; i <= 1000; ++i) {
        const float even =
            clock.Even(Seconds(static_cast<float>(timeOfFrame(i) - timeOfFrame(i - 1)))).count();
        given += even;
        if (i > 50) {
            shortest = std::min(shortest, even);
            longest = std::max(longest, even);
        }
    }
    EXPECT_LT(longest - shortest, 0.001f);
    EXPECT_NEAR(given, timeOfFrame(1000) - timeOfFrame(0), 1 / 60.0);

    // A stall is time that the game has to make up for at once.
    EXPECT_GT(clock.Even(70ms), 65ms);
}

} // namespace
} // namespace engine
