/*
 * Flies helibombs in steps of a sixtieth of a second, without a board, over many combinations of
 * start, heading and target. The first test checks that each flight arrives in time and stays near
 * the area, the second how long a flight is out of sight. Both call Begin once and then Move until
 * it reports the arrival or a limit of steps is reached.
 */
#include "specials/helibomb/HelibombMotion.h"

#include "app/util/MathExtensions.h"
#include "engine/Random.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace game {
namespace {

TEST(HelibombMotion, ArrivesWhereverItsTargetIs)
{
    // With a zero heading and the default column, chance picks the side of the bend, so a fixed
    // seed keeps the flights the same in each run.
    Random::Seed(1);
    const Rect area{
        {-4.1f, -5.3f},
        {4.1f,  5.3f }
    };
    for (const Vec2& heading : {Vec2(0, 0), Vec2(1, 0), Vec2(0, -1), Vec2(0.7f, 0.7f)})
        for (const Vec2& start : {Vec2(0, 0), Vec2(-4, 5), Vec2(4, -5)})
            for (int x = -4; x <= 4; ++x)
                for (int y = -5; y <= 5; ++y) {
                    const Vec2 target(x, y);
                    // There is no direction to fly in if both are the same.
                    if (target == start)
                        continue;
                    SCOPED_TRACE(fmt::format("towards {}, {} from {}, {} to {}, {}", heading.x, heading.y,
                                             start.x, start.y, x, y));
                    HelibombMotion motion;
                    motion.Begin({.Position = start, .Heading = heading}, target, area);
                    // Two seconds of flight.
                    constexpr int longest = 60 * 2;
                    int steps = 0;
                    while (motion.Move(target, HelibombMotion::MaxSpeed, Seconds(1.0f / 60)) !=
                               HelibombMotion::Progress::Arrived &&
                           steps < longest) {
                        ++steps;
                        ASSERT_LT(std::abs(motion.Position().x), 7);
                        ASSERT_LT(std::abs(motion.Position().y), 8);
                    }
                    // A flight that doesn't arrive leaves the loop with exactly this many steps
                    // and fails here.
                    ASSERT_LT(steps, longest);
                }
}

// A charged helibomb sends off two, which may start at the board's edge with their target behind them.
TEST(HelibombMotion, StaysInSightWhenItTurnsRound)
{
    Random::Seed(1);
    const Rect area{
        {-4.1f, -5.3f},
        {4.1f,  5.3f }
    };
    constexpr float inSight = 1.2f;
    int longest = 0;
    for (int column = 0; column < 9; ++column)
        for (int angle = 0; angle < 360; angle += 45)
            for (int x = -4; x <= 4; ++x)
                for (int y = -5; y <= 5; ++y)
                    for (const float row : {-5.0f, 0.0f, 5.0f}) {
                        // Columns 0 to 8 become x from -4 to 4, in line with the column given to
                        // Begin.
                        const Vec2 start(column - 4, row), target(x, y);
                        if (target == start)
                            continue;
                        HelibombMotion motion;
                        motion.Begin(
                            {.Position = start,
                             .Heading = Vec2(GetDirectionFromAngleInDegrees(static_cast<float>(angle))),
                             .Column = column},
                            target, area);
                        int hidden = 0;
                        // The limit of ten seconds only ends the loop; arrival isn't checked here.
                        for (int i = 0;
                             i < 600 && motion.Move(target, HelibombMotion::MaxSpeed, Seconds(1.0f / 60)) !=
                                            HelibombMotion::Progress::Arrived;
                             ++i)
                            hidden += std::abs(motion.Position().x) > area.Max.x + inSight ||
                                      std::abs(motion.Position().y) > area.Max.y + inSight + 2;
                        longest = std::max(longest, hidden);
                    }
    // No single flight may be hidden for half a second in total, even if it leaves several times.
    EXPECT_LT(longest, 30);
}

} // namespace
} // namespace game
