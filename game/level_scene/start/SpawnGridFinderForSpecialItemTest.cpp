/*
 * Builds a small board, lets it find its moves and checks the order of the finder's cells.
 * GridIndex has the column first, then the row counted from the top.
 */
#include "level_scene/start/SpawnGridFinderForSpecialItem.h"

#include "testing/TestBoard.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace game {
namespace {

TEST(SpawnGridFinderForSpecialItem, SparesThePiecesOfWhichTheBestMovesAreMade)
{
    // The red piece of the second row would make a rocket, the blue ones of the last two only a match.
    TestBoard board({.Board = "RRWRG\n"
                              "WGRYW\n"
                              "tGXYG\n"
                              "BBWBY\n"
                              "YWBGW\n"});
    board.FindMoves();
    const auto& finder = board.Get<Container>().Create<SpawnGridFinderForSpecialItem>();
    const std::vector<GridIndex> cells = finder.SelectedGridIndices();
    // 25 cells without the two that hold no free coloured piece.
    ASSERT_EQ(cells.size(), 23u);
    for (const GridIndex& other : {
             GridIndex{0, 2},
             GridIndex{2, 2}
    })
        EXPECT_EQ(std::ranges::count(cells, other), 0) << other.ToString();

    const auto placeOf = [&](const GridIndex& cell) {
        return std::ranges::find(cells, cell) - cells.begin();
    };
    // Red (2, 1) moves up to (2, 0) and completes a row of four. Blue (2, 4) does the same at (2,
    // 3), so eight pieces lead the scores and share the last places, 15 to 22, in an order that
    // chance may change.
    for (const GridIndex& ofRocket : {
             GridIndex{0, 0},
             GridIndex{1, 0},
             GridIndex{3, 0},
             GridIndex{2, 1}
    })
        EXPECT_GE(placeOf(ofRocket), 15) << ofRocket.ToString();
    // This green piece is part of no match and scores 0.
    EXPECT_LT(placeOf({4, 0}), 12);
}

} // namespace
} // namespace game
