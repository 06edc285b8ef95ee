#include "board/transactions/LevelPhantomWallData.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// The number of walls on each cell; x where items don't even plan to fall through.
std::string Draw(const LevelPhantomWallData& walls)
{
    std::string drawing;
    for (int y = 0; y < 3; ++y) {
        for (int x = 0; x < 4; ++x) {
            drawing += std::to_string(walls.GetWallCountAt({x, y}));
            drawing += walls.IsPathBlocking({x, y}) ? "x" : " ";
        }
        drawing += "\n";
    }
    return drawing;
}

TEST(LevelPhantomWallData, WallsOfTwoOwnersOverlap)
{
    LevelPhantomWallData walls;
    walls.Initialize(4, 3);
    const PhantomWall wide{.OwnerTransactionId = 2, .StartX = 2, .StartY = 1, .EndX = 9, .EndY = 9};
    walls.AddPhantomWall({.OwnerTransactionId = 1, .StartX = 0, .StartY = 0, .EndX = 2, .EndY = 1});
    walls.AddPhantomWall(wide);
    EXPECT_EQ(Draw(walls), "1x1x1x0 \n"
                           "1x1x2x1x\n"
                           "0 0 1x1x\n");

    walls.RemovePathBlock(wide);
    walls.RemoveAllPhantomWalls(1);
    EXPECT_EQ(Draw(walls), "0 0 0 0 \n"
                           "0 0 1 1 \n"
                           "0 0 1 1 \n");

    // Without its path block the wall no longer equals `wide`.
    walls.RemovePhantomWall(wide);
    EXPECT_TRUE(walls.IsThereAnyPhantomWalls());
    walls.RemoveAllPhantomWalls(2);
    EXPECT_FALSE(walls.IsThereAnyPhantomWalls());
}

} // namespace
} // namespace game
