/*
 * Hits two boxes through Level with two pop transactions and checks which of the hits cost a
 * layer.
 */
#include "obstacles/Box.h"

#include "board/data/ItemId.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "board/transactions/PopTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(Box, LosesALayerForEachActionThatReachesIt)
{
    TestBoard board({.Board = "x\n"
                              "X\n"},
                    TestBoard::Content::Shipped);
    const Item& box = *board.At({0, 0}).item;
    EXPECT_EQ(box.CurrentHealth(), 4);
    EXPECT_EQ(board.At({0, 1}).item->CurrentHealth(), 1);

    Level& level = board.Get<Level>();
    auto& transactions = board.Get<TransactionManager>();
    const PopSource first(transactions.CreateTransaction<PopTransaction>());
    const PopSource second(transactions.CreateTransaction<PopTransaction>());
    // The second hit has the same transaction as the first, so the box rejects it: 4, 3, 3, 2.
    for (const PopSource& source : {first, first, second})
        level.Pop({0, 0}, source);
    EXPECT_EQ(box.CurrentHealth(), 2);
    // A transaction is rejected only by a box that it has already hit. This one still breaks the
    // single layer of the other box.
    level.Pop({0, 1}, first);
    board.Settle();
    EXPECT_EQ(board.Draw(), "X\n"
                            ".\n");
    // The box with two layers left still counts as remaining.
    EXPECT_EQ(board.Get<LevelGoalManager>().RemainingAmount(ItemId::Box1), 1);
}

} // namespace
} // namespace game
