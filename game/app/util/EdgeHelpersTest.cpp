/*
 * Runs the three steps together on one shape and checks that incomplete input is refused.
 */
#include "app/util/EdgeHelpers.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(EdgeHelpers, OutlineOfAShape)
{
    // A hexagon of four triangles, in no order.
    const std::vector<int> triangles{0, 1, 2, 2, 3, 4, 4, 5, 0, 0, 2, 4};
    // The last triangle lies inside. Its edges 0-2, 2-4 and 4-0 cancel 2-0, 4-2 and 0-4 of the
    // others, so six of twelve remain.
    const std::vector<Edge> outline = SortEdges(FindBoundary(GetEdges(triangles)));
    EXPECT_EQ(outline, (std::vector<Edge>{
                           {0, 1},
                           {1, 2},
                           {2, 3},
                           {3, 4},
                           {4, 5},
                           {5, 0}
    }));
    EXPECT_THROW(GetEdges(std::vector{0, 1, 2, 3}), std::invalid_argument);
}

} // namespace
} // namespace game
