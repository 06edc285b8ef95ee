#include "obstacles/popsicle/Popsicle.h"

#include "board/data/ItemId.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "board/transactions/PopTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "mechanics/ItemSpawnerSystem.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

void HitPopsicle(TestBoard& board, const GridIndex& cell)
{
    auto& cause = board.Get<TransactionManager>().CreateTransaction<PopTransaction>();
    board.Get<Level>().Pop(cell, PopSource(cause));
}

TEST(Popsicle, FreesACellWithEachHit)
{
    TestBoard board({.Board = "NNN\n"
                              "S>>\n"
                              "RYR\n"},
                    TestBoard::Content::Shipped);
    const auto& popsicle = dynamic_cast<const Popsicle&>(*board.At({0, 1}).item);
    // The ice cream loses its last cell, wherever the popsicle is hit.
    HitPopsicle(board, {0, 1});
    EXPECT_EQ(popsicle.CurrentHealth(), 1);
    // The first hit has freed this cell.
    HitPopsicle(board, {2, 1});
    EXPECT_EQ(popsicle.CurrentHealth(), 1);
    board.Settle();
    EXPECT_EQ(board.Draw(), "NNN\n"
                            "S%N\n"
                            "RYR\n");
    EXPECT_EQ(board.Get<LevelGoalManager>().RemainingAmount(ItemId::Popsicle), 1);

    HitPopsicle(board, {1, 1});
    board.Settle();
    EXPECT_EQ(board.Draw(), "NNN\n"
                            "NNN\n"
                            "RYR\n");
    EXPECT_EQ(board.Get<LevelGoalManager>().RemainingAmount(ItemId::Popsicle), 0);
}

// The machine has to serve the last hit before it breaks, however many came before.
TEST(Popsicle, ServesQuickHits)
{
    for (const int pause : {0, 6, 30, 33, 40}) {
        SCOPED_TRACE(pause);
        TestBoard board({.Board = "S>>>>\n"}, TestBoard::Content::Shipped);
        for (int i = 0; i < 4; ++i)
            HitPopsicle(board, {0, 0});
        board.Run(pause);
        HitPopsicle(board, {0, 0});
        board.Settle();
        EXPECT_EQ(board.Draw(), "NNNNN\n");
        EXPECT_EQ(board.Get<LevelGoalManager>().RemainingAmount(ItemId::Popsicle), 0);
    }
}

// While the last popsicles are still on their way.
TEST(Popsicle, TicksItsGoalOffWhenTheLastMachineBreaks)
{
    TestBoard board({.Board = "S>\n"
                              "S>\n"},
                    TestBoard::Content::Shipped);
    auto& goals = board.Get<LevelGoalManager>();
    HitPopsicle(board, {0, 0});
    board.Run(6);
    HitPopsicle(board, {0, 1});
    board.Run(30);
    EXPECT_EQ(board.Draw(), "NN\n"
                            "NN\n");
    EXPECT_EQ(goals.RemainingAmount(ItemId::Popsicle), 2);
    EXPECT_FALSE(goals.TickOff(ItemId::Popsicle));
}

// Another item may fall or be swapped into the hit cell before the popsicle is removed.
TEST(Popsicle, LeavesAloneWhatHasTakenItsPlace)
{
    TestBoard board({.Board = "S>\n"}, TestBoard::Content::Shipped);
    auto& level = board.Get<Level>();
    const ItemData hit = board.At({1, 0});
    level.RemoveItemData({1, 0});
    board.Get<ItemSpawnerSystem>().SpawnTo(ItemId::Gnome, {1, 0}, SpawnSource::ItemGenerator);
    level.RemoveItemDataAndDespawn(hit);
    EXPECT_EQ(board.Draw(), ".N\n");
}

} // namespace
} // namespace game
