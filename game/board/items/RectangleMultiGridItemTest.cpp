/*
 * Places an ice box of several cells on a small board and checks its proxies, its centre and its
 * removal.
 */
#include "board/items/RectangleMultiGridItem.h"

#include "board/data/ItemId.h"
#include "board/level/Level.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(RectangleMultiGridItem, EveryCellIsTheItem)
{
    // An ice box of two by two cells.
    TestBoard board({.Board = "NNN\n"
                              "NI%\n"
                              "N%%\n"});
    const ItemData main = board.At({1, 1});
    for (const GridIndex& cell : {
             GridIndex{2, 1},
             GridIndex{1, 2},
             GridIndex{2, 2}
    }) {
        // Equality compares Index alone, so this holds although the proxy has another Id.
        EXPECT_EQ(board.At(cell), main);
        EXPECT_EQ(board.At(cell).Id, ItemId::MultiGridProxyItem);
        EXPECT_TRUE(board.At(cell).Has(ItemFeatures::IceBox));
    }
    EXPECT_EQ(main.item->GetHitPosition(), Vec3(0.5f, -0.5f, 0));

    // The pop is aimed at a proxy, not the main cell, and must still empty the whole rectangle.
    board.Get<Level>().Pop({2, 2}, board.Cause());
    board.Settle();
    EXPECT_EQ(board.Draw(), "NNN\nNNN\nNNN\n");
}

} // namespace
} // namespace game
