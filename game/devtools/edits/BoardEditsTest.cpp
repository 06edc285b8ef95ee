/*
 * Runs the board edits on small boards drawn as text and compares the drawing afterwards. Start
 * queues an edit in the way the debug tools do, and Edited wraps it for tests that need only the
 * final board. Tests that look at a state in between keep their own TestBoard and advance it step
 * by step.
 */
#include "board/data/ItemId.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/LevelHardLockData.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionManager.h"
#include "devtools/edits/DebugInsertItemTransaction.h"
#include "devtools/edits/DebugPopSmallAreaTransaction.h"
#include "devtools/edits/DebugPutPhantomWallTransaction.h"
#include "devtools/edits/GodModePopTransaction.h"
#include "devtools/edits/GodModeSwapTransaction.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// Returns after one call of Run, so an edit that waits is still in progress then.
template <class Edit, class... Data> void Start(TestBoard& board, Data... data)
{
    auto& tm = board.Get<TransactionManager>();
    tm.AddPostGameLoopTransaction(tm.CreateTransaction<Edit>().SetData(data...));
    board.Run();
}

// Settles twice: first so that the edit meets a board at rest, then so that its matches and waits
// are over before the board is drawn.
template <class Edit, class... Data> std::string Edited(const char* drawn, Data... data)
{
    TestBoard board({.Board = drawn});
    board.Settle();
    Start<Edit>(board, data...);
    board.Settle();
    return board.Draw();
}

using Cell = GridIndex;

TEST(BoardEdits, ChangeWhatTheyTouch)
{
    // The cell is a corner, so the area is cut from 3 x 3 to 2 x 2 cells. N marks the cells that
    // were popped.
    EXPECT_EQ(Edited<DebugPopSmallAreaTransaction>("XXX\nXXX\nXXX\n", Cell{0, 0}), "NNX\nNNX\nXXX\n");
    EXPECT_EQ(Edited<GodModePopTransaction>("XXX\n", Cell{1, 0}), "XNX\n");

    EXPECT_EQ(Edited<DebugInsertItemTransaction>("YXY\n", Cell{1, 0}, ItemId::TNT), "YtY\n");
    // A wall takes no item.
    EXPECT_EQ(Edited<DebugInsertItemTransaction>("Y#Y\n", Cell{1, 0}, ItemId::TNT), "Y#Y\n");
    // Inserted items can match.
    EXPECT_EQ(Edited<DebugInsertItemTransaction>("RRY\n", Cell{2, 0}, ItemId::Red), "NNN\n");

    // The swap gives RRRY, and the three reds then match.
    EXPECT_EQ(Edited<GodModeSwapTransaction>("RRYR\n", Cell{3, 0}, Cell{2, 0}), "NNNY\n");
    // Boxes never move, and nothing leaves the board.
    EXPECT_EQ(Edited<GodModeSwapTransaction>("RRXR\n", Cell{3, 0}, Cell{2, 0}), "RRXR\n");
    EXPECT_EQ(Edited<GodModeSwapTransaction>("RRXR\n", Cell{3, 0}, Cell{4, 0}), "RRXR\n");
}

TEST(BoardEdits, LeaveReservedCellsAlone)
{
    TestBoard board({.Board = "RYR\n"});
    // The owner 99 stands for some other transaction. The insertion meets the lock in its own
    // cell, the swap in its destination.
    board.Get<LevelHardLockData>().Lock({1, 0}, 99);
    Start<DebugInsertItemTransaction>(board, Cell{1, 0}, ItemId::TNT);
    Start<GodModeSwapTransaction>(board, Cell{0, 0}, Cell{1, 0});
    EXPECT_EQ(board.Draw(), "RYR\n");
}

TEST(BoardEdits, PhantomWallsStandForHalfASecond)
{
    TestBoard board({.Board = "RYR\n"});
    const auto count = [&] { return board.Get<LevelPhantomWallData>().GetWallCountAt({1, 0}); };
    Start<DebugPutPhantomWallTransaction>(board, Cell{1, 0});
    board.Run(10);
    Start<DebugPutPhantomWallTransaction>(board, Cell{1, 0});
    EXPECT_EQ(count(), 2);
    // The first wall has now stood for at least 10 + 25 = 35 steps and is gone, while the second,
    // which started later, still stands.
    board.Run(25);
    EXPECT_EQ(count(), 1);
    board.Run(15);
    EXPECT_EQ(count(), 0);
}

} // namespace
} // namespace game
