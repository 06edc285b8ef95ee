/*
 * Plays small boards drawn as text, one character for each cell, and compares what has become of
 * them. Cells are given as column and row with row 0 at the top, while Pos.y grows upwards. Settle
 * is for tests that look at the end of all falling, Run with a number for those that look at items
 * on their way or held back.
 */
#include "mechanics/ItemMoveSystem.h"

#include "board/data/LevelData.h"
#include "board/items/Item.h"
#include "board/items/VisualRoot.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/LevelSettleData.h"
#include "engine/scene/Transform.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ItemMoveSystem, WhereItemsFall)
{
    // N in the results is what came in from above. It falls only straight, as the gnome case
    // shows, so gaps beside it stay empty: on the slope, R goes from (0, 0) over (1, 1) and (2, 2)
    // to (3, 3), and the N after it stays at the top.
    const struct {
        const char* name;
        const char* board;
        const char* after;
    } cases[] = {
        {"straight down",
         "RYX\n"
         "...\n"
         "..W\n",  "NNX\n"
         "NN.\n"
         "RYW\n"  },
        {"aside where nothing comes from above",
         "RX\n"
         "Y.\n",   "NX\n"
         "YR\n"    },
        {"to the left before the right",
         "#W#\n"
         "#Y#\n"
         "#R#\n"
         "===\n"
         "X.X\n"
         "...\n",  "XNX\n"
         "YRW\n"  },
        {"gnomes don't slide",
         "XNX\n"
         "...\n",  "XNX\n"
         ".N.\n"  },
        {"through gaps, without a rest there",
         "R\n"
         "#\n"
         "#\n"
         ".\n"
         ".\n",    "N\n"
         "#\n"
         "#\n"
         "N\n"
         "R\n"      },
        {"not past a separator, which brings its own",
         "R\n"
         "-\n"
         ".\n",    "R\n"
         "-\n"
         "N\n"      },
        {"down a slope of boxes",
         "RXXX\n"
         "Y.XX\n"
         "WG.X\n"
         "BYB.\n", "NXXX\n"
         "Y.XX\n"
         "WG.X\n"
         "BYBR\n"},
    };
    for (const auto& [name, drawing, after] : cases) {
        SCOPED_TRACE(name);
        TestBoard board({.Board = drawing});
        board.Run();
        board.Settle();
        EXPECT_EQ(board.Draw(), after);
    }
}

TEST(ItemMoveSystem, FallsAlikeAtAnyFrameRate)
{
    float height = 0;
    for (const int frames : {3, 6, 12, 15}) {
        TestBoard board({.Board = "R\n.\n.\n.\n"});
        // The frames add up to 0.15 s in each round, as 3 of 50 ms or 15 of 10 ms. The microsecond
        // on top keeps rounding from costing the last step.
        board.FrameTime = Seconds(0.15f / static_cast<float>(frames) + 1e-6f);
        board.Run(frames);
        // 117 ms of falling make about 0.70 + 0.27 units, so the item is near 0.52 and is found in
        // row 1 by now.
        const float newHeight = board.At({0, 1}).Pos.y;
        // The item waits for 33 ms, then starts with 6 units a second and gains 40 each second.
        EXPECT_NEAR(newHeight, 1.5f - (6 * 0.117f + 20 * 0.117f * 0.117f), 0.06f);
        // Equal to the last bit, as the same steps must give the same float; 0 stands for the
        // first round.
        EXPECT_TRUE(height == 0 || height == newHeight);
        height = newHeight;
    }
}

// The yellow piece at the top sets out, but another one comes first, and it has to go back.
TEST(ItemMoveSystem, PiecesKeepTheirShapeWhenTheirWayIsTaken)
{
    TestBoard board({.Board = "BY\n"
                              "XY\n"
                              "YB\n"
                              "YG\n"
                              "WY\n"});
    // Both Y above the W drop by a row. That empties the cell under the X, which can be filled
    // only from the side.
    board.Remove({0, 4});
    board.Settle();
    board.Run(30);
    for (const GridIndex& cell : board.Get<LevelData>().Cells())
        EXPECT_EQ(board.At(cell).item->visualRoot().transform().LocalScale(), Vec3(1)) << cell.ToString();
}

TEST(ItemMoveSystem, PhantomWallsHoldItems)
{
    TestBoard board({.Board = "R\n.\n"});
    auto& walls = board.Get<LevelPhantomWallData>();
    const PhantomWall wall = PhantomWall::AsSingleGrid(7, {0, 1});
    walls.AddPhantomWall(wall);
    // A fixed number of frames, since the board doesn't count as settled while the wall holds R
    // back.
    board.Run(60);
    EXPECT_EQ(board.Draw(), "R\n.\n");
    EXPECT_FALSE(board.Get<LevelSettleData>().IsSettled);

    walls.RemovePhantomWall(wall);
    board.Settle();
    EXPECT_EQ(board.Draw(), "N\nR\n");
}

} // namespace
} // namespace game
