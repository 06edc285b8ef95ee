/*
 * Checks which acts the tester chooses on a small board with two cells that it must avoid. Most
 * checks ask TryMonkeyTest directly, which leaves the board as it is. Only the last test lets
 * frames run with the tester enabled and looks for spent moves.
 */
#include "devtools/MonkeyTester.h"

#include "board/data/LevelStatusData.h"
#include "engine/input/InputQueue.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

struct MonkeyTesterTest : ::testing::Test {
    TestBoard board{
        {.Board = "#??\n???\n?-?\n???\n", .Groups = {"RYWBG"}}
    };
    // Declared after the board, since its initializer calls Add, which needs the board's
    // container.
    MonkeyTester& monkey = Add();

    MonkeyTester& Add()
    {
        Container& tools = board.Get<Container>().AddChild("tools");
        auto& added = tools.Add<MonkeyTester>();
        tools.Open();
        return added;
    }

    // How many of a thousand acts are swipes; -1 where it does nothing.
    int CountSwipes()
    {
        int swipes = 0;
        for (int i = 0; i < 1000; ++i) {
            const auto act = monkey.TryMonkeyTest();
            if (!act)
                return -1;
            // The cells marked # and - in the board's text: column 0 of row 0 and column 1 of row
            // 2.
            EXPECT_NE(act->Cell, (GridIndex{0, 0}));
            EXPECT_NE(act->Cell, (GridIndex{1, 2}));
            swipes += act->SwipeDirection != Vec2(0);
        }
        return swipes;
    }
};

TEST_F(MonkeyTesterTest, DoesByChanceWhatItMay)
{
    EXPECT_EQ(CountSwipes(), -1);
    monkey.SetEnabled(true);
    // Four of the five acts are swipes, so 800 are expected. The standard deviation is about 13,
    // so chance alone practically never strays by 80.
    EXPECT_NEAR(CountSwipes(), 800, 80);
    monkey.SetCanTap(false);
    EXPECT_EQ(CountSwipes(), 1000);
    monkey.SetCanSwipe(false);
    EXPECT_EQ(CountSwipes(), -1);
    monkey.SetCanTap(true);
    EXPECT_EQ(CountSwipes(), 0);
}

TEST_F(MonkeyTesterTest, FollowsKeysWhateverIsSwitchedOff)
{
    monkey.SetCanSwipe(false);
    InputQueue::PressKey(Key::Down);
    // The queue is read when a frame runs, so the key counts only after this.
    board.Run();
    const auto act = monkey.TryMonkeyTest();
    ASSERT_TRUE(act);
    EXPECT_EQ(act->SwipeDirection, Vec2(0, -1));
    InputQueue::ReleaseKey(Key::Down);
    board.Run();
    // Taps are still allowed, but the tester was never enabled, so without a key it does nothing.
    EXPECT_EQ(CountSwipes(), -1);
}

TEST_F(MonkeyTesterTest, PlaysTheLevel)
{
    monkey.SetEnabled(true);
    board.Run(3000);
    EXPECT_GT(board.Get<LevelStatusData>().SpentMoveCount(), 0);
}

} // namespace
} // namespace game
