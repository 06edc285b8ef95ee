/*
 * Checks the placement data on small boards drawn as text. One test covers the conversion between
 * cells and positions, the other the grounds of a column and the spawners that belong to its
 * sections.
 */
#include "board/data/LevelPlacementData.h"

#include "board/data/LevelSpawnData.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(LevelPlacementData, ThePlayableCellsLieInTheMiddle)
{
    TestBoard board({.Board = "#####\n"
                              "#NNN#\n"
                              "#NNN#\n"});
    const auto& placement = board.Get<LevelPlacementData>();
    // The playable cells have their middle at the origin, which puts the upper left corner at
    // (-2.5, 2). Cell (1, 1) is then at x = -2.5 + 0.5 + 1 and y = 2 - 0.5 - 1.
    EXPECT_EQ(placement.GetGridIndexPosition({1, 1}), Vec2(-1, 0.5f));
    EXPECT_EQ(placement.GetGridIndexPosition({3, 2}), Vec2(1, -0.5f));
    EXPECT_EQ(placement.GetGridIndexAtPosition({-1.4f, 0.9f}), GridIndex(1, 1));
    // -9 + 2.5 is -6.5, which has to be rounded down, not toward zero.
    EXPECT_EQ(placement.GetGridIndexAtPosition({-9, 9}).X, -7);
    EXPECT_TRUE(placement.HasWallAt({0, 0}));
    EXPECT_TRUE(placement.HasWallAt({-1, 0}));
    EXPECT_FALSE(placement.HasWallAt({0, 0, 1}));
}

TEST(LevelPlacementData, SeparatorsMakeSectionsAndWallsDont)
{
    TestBoard board({.Board = "##\n"
                              "N#\n"
                              "N#\n"
                              "-#\n"
                              "N#\n"
                              "##\n"
                              "N#\n"
                              "##\n"});
    const auto& placement = board.Get<LevelPlacementData>();
    std::string grounds;
    for (int y = 0; y < 8; ++y)
        grounds += placement.IsOnGround({0, y}) ? 'x' : '.';
    // The wall in row 5 doesn't end the section, so row 4 is no ground. The separator in row 3
    // does, which makes row 2 one.
    EXPECT_EQ(grounds, "..x...x.");
    EXPECT_EQ(placement.GetNextGround({0, 0}), GridIndex(0, 2));
    EXPECT_EQ(placement.GetNextGround({0, 4}), GridIndex(0, 6));
    EXPECT_TRUE(placement.GetNextGround({0, 7}).IsNull());

    const auto& spawners = board.Get<LevelSpawnData>().Spawners();
    // Row 6 gets no spawner, as it has only a wall above it.
    ASSERT_EQ(spawners.size(), 2u);
    EXPECT_EQ(spawners[0].ControlGrid, GridIndex(0, 1));
    EXPECT_EQ(spawners[0].SpawnPosition, placement.GetGridIndexPosition({0, 0}));
    EXPECT_EQ(spawners[1].ControlGrid, GridIndex(0, 4));
}

} // namespace
} // namespace game
