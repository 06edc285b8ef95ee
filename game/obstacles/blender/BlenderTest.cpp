/*
 * Plays whole blender runs on small drawn boards and checks the pieces and the goal that remain.
 * Fill brings a blender to health 0, which starts its transaction, and the tests then let the
 * board run. The cases cover a piece out of reach, two blenders at once, a board with a single
 * colour, a piece stuck between two cells, and a discoball on the same colour.
 */
#include "obstacles/blender/Blender.h"

#include "board/data/ItemId.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "board/level/LevelInputSystem.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/PopTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "mechanics/ItemSpawnerSystem.h"
#include "specials/discoball/ZappedColorData.h"
#include "testing/TestBoard.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace game {
namespace {

void Fill(TestBoard& board, const GridIndex& blender)
{
    auto& transactions = board.Get<TransactionManager>();
    // Each hit comes from a new transaction, since the blender rejects a repeated one. The loop
    // ends with the blender full but not yet popped, so its item can be read throughout.
    while (board.At(blender).item->CurrentHealth() > 0)
        board.Get<Level>().Pop(blender, PopSource(transactions.CreateTransaction<PopTransaction>()));
}

TEST(Blender, MakesTheSecondColorTheFirst)
{
    TestBoard board({.Board = "ERYRBN\n"
                              "%RYYRN\n"
                              "WYRRYN\n",
                     .Covers = {"......\n"
                                "......\n"
                                ".U....\n"}},
                    TestBoard::Content::Shipped);
    Fill(board, {0, 0});
    // The last hit only fills the blender; it pops later, in its transaction.
    EXPECT_TRUE(board.At({0, 0}).item != nullptr);
    board.Settle();
    // Yellow becomes red, but for the one that can't be reached.
    const std::string drawing = board.Draw();
    // There are six red and five yellow pieces. The yellow one at {1, 2} lies under a cover, so
    // four change and one stays.
    EXPECT_EQ(std::ranges::count(drawing, 'Y'), 1) << drawing;
    EXPECT_EQ(board.At({1, 2}).Id, ItemId::Yellow);
    // Colours other than the two chosen stay as they are.
    EXPECT_EQ(std::ranges::count(drawing, 'W'), 1) << drawing;
    EXPECT_EQ(std::ranges::count(drawing, 'E'), 0) << drawing;
    EXPECT_EQ(board.Get<LevelGoalManager>().RemainingAmount(ItemId::Blender), 0);
}

TEST(Blender, TwoTakeDifferentColors)
{
    // Five red, four yellow, two white and one blue piece. Whichever blender chooses first takes
    // yellow, and the other has to pass over it and take white. Blue is left alone.
    TestBoard board({.Board = "ERYRWE\n"
                              "%YRYN%\n"
                              "NRWYRN\n"
                              "NNNNBN\n"},
                    TestBoard::Content::Shipped);
    Fill(board, {0, 0});
    board.Run(10);
    Fill(board, {5, 0});
    board.Settle();
    EXPECT_EQ(board.Get<LevelGoalManager>().RemainingAmount(ItemId::Blender), 0);
    const std::string drawing = board.Draw();
    EXPECT_EQ(std::ranges::count(drawing, 'Y'), 0) << drawing;
    EXPECT_EQ(std::ranges::count(drawing, 'W'), 0) << drawing;
    EXPECT_EQ(std::ranges::count(drawing, 'B'), 1) << drawing;
}

TEST(Blender, JustPopsWhereThereIsNothingToMix)
{
    TestBoard board({.Board = "EN\n"
                              "%R\n"},
                    TestBoard::Content::Shipped);
    Fill(board, {0, 0});
    board.Settle();
    // Red is the only colour, so no piece changes. Gnomes fill the two cells of the blender.
    EXPECT_EQ(board.Draw(), "NN\n"
                            "NR\n");
}

TEST(Blender, TakesAPieceThatIsStoppedBetweenTwoCells)
{
    TestBoard board({.Board = "ERRY\n"
                              "%NN.\n"
                              "RNNN\n"},
                    TestBoard::Content::Shipped);
    // While the piece falls, another one takes the cell below it, and a wall stands there.
    const GridIndex cell{3, 0};
    const float middle = board.At(cell).Pos.y;
    // Stops as soon as the piece has passed the middle of its cell. It is still listed under {3,
    // 0} then, though it is falling towards {3, 1}.
    while (board.At(cell).Pos.y >= middle)
        board.Run();
    auto& walls = board.Get<LevelPhantomWallData>();
    const int owner = walls.MakeOwner();
    walls.AddPhantomWall(PhantomWall::AsSingleGrid(owner, cell.Bottom()));
    board.Get<ItemSpawnerSystem>().SpawnTo(ItemId::Gnome, cell.Bottom(), SpawnSource::ItemGenerator);

    Fill(board, {0, 0});
    // Runs for a fixed 600 frames, as the wall of the other owner stays until the checks are done.
    board.Run(10 * 60);
    EXPECT_EQ(std::ranges::count(board.Draw(), 'Y'), 0) << board.Draw();
    EXPECT_EQ(board.Get<LevelGoalManager>().RemainingAmount(ItemId::Blender), 0);
    walls.RemoveAllPhantomWalls(owner);
    board.Settle();
}

TEST(Blender, ADiscoballMayTakeTheSameColor)
{
    TestBoard board({.Board = "ERYRdN\n"
                              "%RYRYN\n"
                              "WYRYRN\n"},
                    TestBoard::Content::Shipped);
    board.Run(30);
    Fill(board, {0, 0});
    // Waits for the blender to mark its colour, for at most 600 frames. With six red and five
    // yellow pieces this has to be yellow.
    for (int i = 0; i < 600 && board.Get<ZappedColorData>().Colors == ItemColor::None; ++i)
        board.Run();
    ASSERT_EQ(board.Get<ZappedColorData>().Colors, ItemColor::Yellow);
    // Swaps the discoball with the yellow piece below it while the blender is at work.
    board.Get<LevelInputSystem>().Swipe({4, 0}, {0, -1});
    board.Settle();
    EXPECT_EQ(std::ranges::count(board.Draw(), 'Y'), 0) << board.Draw();
    EXPECT_EQ(std::ranges::count(board.Draw(), 'd'), 0) << board.Draw();
    // Both have to withdraw their mark, or later blenders would go on passing over yellow.
    EXPECT_EQ(board.Get<ZappedColorData>().Colors, ItemColor::None);
}

} // namespace
} // namespace game
