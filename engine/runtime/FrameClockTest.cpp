/*
 * Checks that FrameClock evens out small irregularities, keeps 60 frames a second at any picture
 * rate and doesn't catch up after a stall.
 */
#include "engine/runtime/FrameClock.h"

#include <gtest/gtest.h>

#include <cmath>

namespace engine {
namespace {

TEST(FrameClock, GivesTremblingPicturesOneFrameEach)
{
    FrameClock clock(FrameClock::Mode::RealTime);
    // A screen that is a little slower than the game, with a system that wakes us up to 4 ms late.
    const auto timeOfPicture = [](int i) { return i / 59.5 + 0.002 * (1 + std::sin(i * i)); };
    int frames = 0, uneven = 0;
    for (int i = 1; i <= 1000; ++i) {
        const int count =
            clock.CountFrames(Seconds(static_cast<float>(timeOfPicture(i) - timeOfPicture(i - 1))));
        frames += count;
        uneven += count != 1;
    }
    // 1000 pictures at 59.5 a second last 16.8 seconds, which is about 1008 frames.
    EXPECT_NEAR(frames, 1000 * 60 / 59.5, 1);
    // The 8 extra frames need some 8 pictures with two frames; more would be visible trembling.
    EXPECT_LE(uneven, 9);
}

TEST(FrameClock, KeepsThePaceAtEveryRateButSkipsNothingAfterAStall)
{
    for (const int rate : {15, 30, 45, 60, 90, 144}) {
        FrameClock clock(FrameClock::Mode::Virtual);
        clock.SetRate(rate);
        int frames = 0;
        for (int i = 0; i < 10 * rate; ++i)
            frames += clock.Next();
        // Ten seconds are 600 frames. Rate 15 loses 2.5 of them at first, until the clock has got
        // used to long pictures.
        EXPECT_NEAR(frames, 600, 3) << rate;
    }

    FrameClock clock(FrameClock::Mode::RealTime);
    EXPECT_EQ(clock.CountFrames(Time::FrameLength), 1);
    // The usual time is one frame here, and a wait counts for at most twice that.
    EXPECT_LE(clock.CountFrames(5s), 2);
    EXPECT_EQ(clock.CountFrames(Time::FrameLength), 1);
}

} // namespace
} // namespace engine
