/*
 * Runs through all directions by number and checks that the table's vectors, opposites and angles
 * fit each other and the predicates of the header.
 */
#include "board/data/LevelDirection.h"

#include <cmath>
#include <glm/trigonometric.hpp>
#include <gtest/gtest.h>

namespace game {
namespace {

TEST(LevelDirection, VectorsAnglesAndOppositesAgree)
{
    for (int i = 0; i <= static_cast<int>(LevelDirection::Center); ++i) {
        SCOPED_TRACE(i);
        const auto direction = static_cast<LevelDirection>(i);
        const Vec2 vector = ToDirectionVector(direction);
        EXPECT_EQ(ToLevelDirection(vector), direction);
        EXPECT_EQ(ToDirectionVector(Negate(direction)), -vector);
        EXPECT_NEAR(ToDegrees(direction), glm::degrees(std::atan2(vector.y, vector.x)), 0.001f);
        // The sum counts the predicates that hold: one for each real direction, none for Center.
        EXPECT_EQ(IsVertical(direction) + IsHorizontal(direction) + IsCross(direction),
                  direction != LevelDirection::Center);
    }
    // Four digits aren't the exact diagonal, and nothing is rounded to the nearest direction.
    EXPECT_EQ(ToLevelDirection({0.7071f, 0.7071f}), LevelDirection::Center);
}

} // namespace
} // namespace game
