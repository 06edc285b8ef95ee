/*
 * Plays hits against a box of two by two cells and checks which cans stay, where they stand and
 * how much of the goal is left. IceBoxKitchen builds the board around the given cans, and its Hit
 * pops one cell of the box with a colour.
 */
#include "obstacles/ice_box/IceBox.h"

#include "board/data/ItemId.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "board/transactions/PopTransaction.h"
#include "board/transactions/TransactionManager.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using enum ItemColor;
using Colors = std::vector<ItemColor>;

struct IceBoxKitchen {
    TestBoard board;
    // Has to be declared after board, which must be built before the box can be looked up in it.
    const IceBox& box = dynamic_cast<const IceBox&>(*board.At({0, 0}).item);

    explicit IceBoxKitchen(std::string_view cans)
        : board({.Board = "I%\n%%\n", .Cans = cans}, TestBoard::Content::Shipped)
    {
    }

    void Hit(ItemColor color)
    {
        auto& cause = board.Get<TransactionManager>().CreateTransaction<PopTransaction>();
        board.Get<Level>().Pop({1, 1}, PopSource::OfColor(color, cause));
    }
    int Left() { return board.Get<LevelGoalManager>().RemainingAmount(ItemId::IceBox); }
};

TEST(IceBox, ThrowsTheCanOfTheMatch)
{
    IceBoxKitchen it("RY\nWB\n");
    // The first hit only opens the box.
    it.Hit(Yellow);
    EXPECT_EQ(it.box.GetCanColors(), (Colors{Red, Yellow, White, Blue}));
    it.Hit(Red);
    // The can below the thrown one moves up.
    EXPECT_EQ(it.box.GetCanColors(), (Colors{White, Yellow, Blue}));
    // The only red can is gone and there never was a green one, so neither hit throws anything.
    it.Hit(Red);
    it.Hit(Green);
    EXPECT_EQ(it.box.GetCanColors().size(), 3u);
    it.Hit(None);
    EXPECT_EQ(it.box.GetCanColors().size(), 2u);
    it.board.Settle();
    // Two of the four cans were thrown; opening the box did not count.
    EXPECT_EQ(it.Left(), 2);

    // A hit in the last can's own colour always finds a match, so each round throws one can.
    while (!it.box.GetCanColors().empty())
        it.Hit(it.box.GetCanColors().back());
    it.board.Settle();
    EXPECT_EQ(it.Left(), 0);
    EXPECT_EQ(it.board.Draw(), "NN\nNN\n");
}

TEST(IceBox, HasOneOfEachColorUnlessTheLevelSaysOtherwise)
{
    EXPECT_EQ(IceBoxKitchen("").box.GetCanColors(), (Colors{Blue, Yellow, Red, White}));
    // A colour may repeat.
    EXPECT_EQ(IceBoxKitchen("BB\nBB\n").box.GetCanColors(), (Colors{Blue, Blue, Blue, Blue}));
}

} // namespace
} // namespace game
