/*
 * Covers an item and an empty cell with a candy stick and checks that both are held until the
 * stick pops, and that items fall again afterwards.
 */
#include "mechanics/ItemHiderManager.h"

#include "board/items/Item.h"
#include "board/level/Level.h"
#include "engine/scene/Object.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ItemHiderManager, HoldsWhatLiesUnderACandyStickUntilItPops)
{
    TestBoard board({.Board = "R.\n"
                              "..\n",
                     .Covers = {"CC\n"
                                "..\n"}});
    board.Run();
    board.Settle();
    // The cells below are empty, yet R hasn't fallen. The p is the proxy that fills the hidden
    // empty cell.
    EXPECT_EQ(board.Draw(), "Rp\n"
                            "..\n");
    const Item& held = *board.At({0, 0}).item;
    EXPECT_FALSE(held.object().IsActive());

    Level& level = board.Get<Level>();
    const PopPredicate any = [](const ItemData&) { return true; };
    EXPECT_FALSE(level.HasNearbyHiddenGrid({0, 0, 0}, [](const ItemData&) { return false; }));
    EXPECT_TRUE(level.HasNearbyHiddenGrid({0, 1}, any));
    level.PopNearbyHiddenGrids({0, 1}, board.Cause(), any);
    level.PopNearbyHiddenGrids({1, 1}, board.Cause(), any);
    EXPECT_TRUE(held.object().IsActive());
    board.Run();
    board.Settle();
    // R has dropped to the lower row, and new items fill the other cells.
    EXPECT_EQ(board.Draw(), "NN\n"
                            "RN\n");
}

} // namespace
} // namespace game
