/*
 * Checks the hull on a full shape and on a line, and the angles against each other and against
 * known directions.
 */
#include "app/util/MathExtensions.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(MathExtensions, GetConvexHullPoints)
{
    using Points = std::vector<Vec2>;
    // A square with a point inside, one on its edge and a corner that comes twice.
    EXPECT_EQ(GetConvexHullPoints({
                  {1,    0   },
                  {0.5f, 0.5f},
                  {1,    1   },
                  {0,    0   },
                  {0,    1   },
                  {0.5f, 1   },
                  {1,    1   }
    }),
              (Points{{0, 0}, {0, 1}, {1, 1}, {1, 0}}));
    // Points on one line enclose nothing, so only the two ends remain, the leftmost first.
    EXPECT_EQ(GetConvexHullPoints({
                  {2, 2},
                  {0, 0},
                  {1, 1}
    }),
              (Points{{0, 0}, {2, 2}}));
}

TEST(MathExtensions, Angles)
{
    EXPECT_FLOAT_EQ(GetZAxisAngleInDegrees({0, -1}), -90);
    EXPECT_FLOAT_EQ(GetZAxisAngleInDegrees({0, -1}, AngleRange::Positive), 270);
    // The angle goes to a direction and back. 135 lies left of the vertical, where a plain
    // arctangent of y / x would give -45.
    const Vec3 direction = GetDirectionFromAngleInDegrees(135);
    EXPECT_FLOAT_EQ(GetZAxisAngleInDegrees(Vec2(direction)), 135);
}

} // namespace
} // namespace game
