/*
 * Sets up small boards and checks the sides and corners that reach the test pieces through
 * ShowTile. A digit on a board is a piece with that much health, and it has a picture in each
 * layer below that number. After a hit, a removal or an uncovering the tests compare again without
 * asking for an update, so they also cover the manager's signals and callbacks.
 */
#include "board/data/LevelData.h"
#include "board/level/Level.h"
#include "testing/TestBoard.h"
#include "testing/TestItem.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// How the pieces go on, as lines from the middle of their cells.
std::string DrawSides(TestBoard& board, int tileableLayer = 0, int boardLayer = 0)
{
    // The index is the set of sides as a number: Top 1, Right 2, Bottom 4, Left 8. Top and Right
    // make 3, which is "└".
    const char* const lines[] = {"o", "╵", "╶", "└", "╷", "│", "┌", "├",
                                 "╴", "┘", "─", "┴", "┐", "┤", "┬", "┼"};
    std::string drawing;
    for (int y = 0; y < board.Data().Height; ++y, drawing += '\n')
        for (int x = 0; x < board.Data().Width; ++x) {
            const auto* const piece =
                dynamic_cast<const TestTileableItem*>(board.At({x, y, boardLayer}).item);
            // The health is checked first, so a layer that has been hit away is a dot, whatever
            // sides are stored for it.
            drawing += piece == nullptr || piece->CurrentHealth() <= tileableLayer
                           ? "."
                           : lines[static_cast<std::size_t>(
                                 piece->Tiles.at(static_cast<std::size_t>(tileableLayer)).Sides)];
        }
    return drawing;
}

// Looks at the lowest layer only. The cell has to hold a test piece, or the cast to a reference
// throws.
TileableCorners CornersAt(TestBoard& board, const GridIndex& cell)
{
    return dynamic_cast<const TestTileableItem&>(*board.At(cell).item).Tiles[0].Corners;
}

TEST(TileableItemVisualManager, JoinsLayerByLayer)
{
    TestBoard board({.Board = "13N1\n"
                              "23NN\n"
                              "N222\n"});
    EXPECT_EQ(DrawSides(board, 0), "┌┐.o\n"
                                   "└┤..\n"
                                   ".└─╴\n");
    // The 1 at {0, 0} has no second layer, so the 3 beside it goes on only downwards here. The 2
    // at {0, 1} still joins the 3 to its right.
    EXPECT_EQ(DrawSides(board, 1), ".╷..\n"
                                   "╶┤..\n"
                                   ".└─╴\n");
    EXPECT_EQ(DrawSides(board, 2), ".╷..\n"
                                   ".╵..\n"
                                   "....\n");
}

TEST(TileableItemVisualManager, FindsCorners)
{
    using enum TileableCorners;
    // `middle` is what the piece at {1, 1} has to show. In the cross it joins all four sides but
    // none of the diagonals, which gives four inside corners.
    const struct {
        const char* name;
        std::string_view board;
        TileableCorners middle;
    } cases[] = {
        {"alone",                        "NNN\nN1N\nNNN\n", None                          },
        {"in a full block",              "111\n111\n111\n", None                          },
        {"in a cross",                   "N1N\n111\nN1N\n",
         InsideTopRight | InsideBottomRight | InsideBottomLeft | InsideTopLeft            },
        {"one is missing",               "111\n111\n11N\n", InsideBottomRight             },
        {"in a line",                    "NNN\n111\nNNN\n", None                          },
        {"touches those above",          "1N1\nN1N\nNNN\n", MergedTopRight | MergedTopLeft},
        {"those below have the bridges", "NNN\nN1N\n1N1\n", None                          },
        {"joined around the corner",     "NN1\nN11\nNNN\n", None                          },
        {"joined above",                 "111\nN1N\nNNN\n", None                          },
    };
    for (const auto& [name, drawing, middle] : cases) {
        SCOPED_TRACE(name);
        TestBoard board({.Board = drawing});
        EXPECT_EQ(CornersAt(board, {1, 1}), middle);
    }
}

TEST(TileableItemVisualManager, FollowsHitsAndRemovals)
{
    TestBoard board({.Board = "222\n"
                              "222\n"
                              "NNN\n"});
    // The piece goes from 2 to 1: it leaves the second layer, where its neighbours lose a side,
    // and stays in the first, which looks as before.
    board.Get<Level>().Pop({1, 0}, board.Cause());
    EXPECT_EQ(DrawSides(board, 1), "╷.╷\n"
                                   "└─┘\n"
                                   "...\n");
    EXPECT_EQ(DrawSides(board, 0), "┌┬┐\n"
                                   "└┴┘\n"
                                   "...\n");

    board.Remove({1, 1});
    EXPECT_EQ(DrawSides(board), "┌─┐\n"
                                "╵.╵\n"
                                "...\n");
}

TEST(TileableItemVisualManager, NothingGrowsUnderWhatHidesTheBoard)
{
    TestBoard board({.Board = "111\n"
                              "111\n",
                     .Covers = {"..C\n"
                                "...\n"}});
    // The covered piece at {2, 0} still finds its own neighbours, but they don't join it: the one
    // at {1, 0} has only Bottom and Left.
    EXPECT_EQ(DrawSides(board), "┌┐┐\n"
                                "└┴╴\n");
    // The piece joins those above and to the right, but not the hidden one across that corner.
    EXPECT_EQ(CornersAt(board, {1, 1}), TileableCorners::InsideTopRight);

    // The third coordinate is the board layer, so this hits the cover and not the piece under it.
    board.Get<Level>().Pop({2, 0, 1}, board.Cause());
    EXPECT_EQ(DrawSides(board), "┌┬┐\n"
                                "└┴┘\n");
    EXPECT_EQ(CornersAt(board, {1, 1}), TileableCorners::None);
}

} // namespace
} // namespace game
