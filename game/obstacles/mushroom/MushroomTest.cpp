/*
 * Plays small drawn boards and checks where mushrooms end up and when they sleep. The first test
 * pops one cell, lets the board settle, and compares the drawing and the open goal. The second
 * lets time pass in steps and disturbs the mushroom with signals and a swipe.
 */
#include "obstacles/mushroom/Mushroom.h"

#include "board/data/ItemId.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "board/level/LevelInputSystem.h"
#include "board/level/LevelSignals.h"
#include "engine/container/SignalBus.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// Rows count from the top, so {0, 1} is the second row of the first column. In "not there yet" the
// mushroom drops into that row but still has Y below it, so one stays open.
TEST(Mushroom, IsHomeOnTheGround)
{
    const struct {
        const char* name;
        DrawnLevel level;
        GridIndex popped;
        const char* after;
        int left;
    } cases[] = {
        {"falls",                 {.Board = "M\nR\n"},                          {0, 1}, "N\nN\n",       0},
        {"not there yet",         {.Board = "M\nR\nY\n"},                       {0, 1}, "N\nM\nY\n",    1},
        {"uncovered",             {.Board = "R\nM\n", .Covers = {".\nU\n"}},    {0, 1}, "N\nR\n",       0},
        {"of a part of a column", {.Board = "M\nR\n-\nY\n"},                    {0, 1}, "N\nN\n-\nY\n", 0},
        {"nobody waits for it",   {.Board = "MM\nRY\n", .Goals = "mushroom 1"}, {0, 1}, "NM\nNY\n",     0},
    };
    for (const auto& [name, level, popped, after, left] : cases) {
        SCOPED_TRACE(name);
        TestBoard board(level, TestBoard::Content::Shipped);
        board.Get<Level>().PopFirstAvailable(popped, board.Cause());
        board.Settle();
        EXPECT_EQ(board.Draw(), after);
        EXPECT_EQ(board.Get<LevelGoalManager>().RemainingAmount(ItemId::Mushroom), left);
    }
}

TEST(Mushroom, DozesOffUntilSomethingHappensNearby)
{
    // The mushroom rests on another item and not on the ground, so it isn't collected while the
    // test runs.
    TestBoard board({.Board = "M....\nR####\n"}, TestBoard::Content::Shipped);
    const auto& mushroom = dynamic_cast<const Mushroom&>(*board.At({0, 0}).item);
    // The timer starts at 4 seconds or more, so at 60 steps a second the mushroom is still awake
    // after 3 seconds.
    board.Run(3 * 60);
    EXPECT_FALSE(mushroom.IsAsleep());
    board.Run(3 * 60);
    EXPECT_TRUE(mushroom.IsAsleep());
    board.Bus().Fire(SpecialItemPoppedSignal{
        .gridIndex = {4, 0}
    });
    EXPECT_TRUE(mushroom.IsAsleep());
    // Three columns and one row away is a distance of 3, just near enough; the signal before was 4
    // away.
    board.Bus().Fire(SpecialItemPoppedSignal{
        .gridIndex = {3, 1}
    });
    EXPECT_FALSE(mushroom.IsAsleep());

    // A swipe wakes the mushroom, too, even if it is refused.
    board.Run(6 * 60);
    EXPECT_TRUE(mushroom.IsAsleep());
    board.Get<LevelInputSystem>().Swipe({0, 0}, {0, 1});
    board.Run();
    EXPECT_FALSE(mushroom.IsAsleep());
}

} // namespace
} // namespace game
