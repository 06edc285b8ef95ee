/*
 * Checks which parts of a stick are drawn and what becomes of the piece under it. ShownParts
 * collects the names of the active parts in a stick's body, and the tests compare them with
 * written lists. The first test looks at boards as they start; the second pops a stick and then
 * looks at the piece it hid and at the stick behind it.
 */
#include "obstacles/candy_stick/CandyStick.h"

#include "board/data/ItemId.h"
#include "board/level/Level.h"
#include "board/level/LevelGoalManager.h"
#include "engine/scene/Object.h"
#include "engine/scene/Transform.h"
#include "testing/TestBoard.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace game {
namespace {

// The names of the stick's visible parts, sorted.
std::vector<std::string> ShownParts(TestBoard& board, const GridIndex& cell)
{
    // Layer 1 holds the stick. At without a layer gives the piece that it hides in the same cell.
    const Item& stick = *board.At(cell.OnLayer(1)).item;
    std::vector<std::string> shown;
    for (const Transform* const part : stick.transform().Find("visual/body")->Children())
        if (part->object().IsActive())
            shown.push_back(part->object().Name());
    // The lists in the cases have to be in this order too, since the vectors are compared place by
    // place.
    std::ranges::sort(shown);
    return shown;
}

using Parts = std::vector<std::string>;

TEST(CandyStick, OutlinesTheBoard)
{
    // In the second case the stick has board below, no cell to the right and board across, which
    // makes HorizontalEnd: bottom_right_bottom_end. In the first, nothing lies to the left or
    // across, so that end is one at a corner.
    const struct {
        const char* name;
        DrawnLevel level;
        GridIndex stick;
        Parts parts;
    } cases[] = {
        {"over the board, at its corner",
         {.Board = "RY#\nYRY\n", .Covers = {"CC.\n...\n"}},
         {0, 0},
         {"bottom", "bottom_left_bottom_end_at_corner", "bottom_right_bottom"}},
        {"over the board, where it goes on below",
         {.Board = "RY#\nYRY\n", .Covers = {"CC.\n...\n"}},
         {1, 0},
         {"bottom", "bottom_left_bottom", "bottom_right_bottom_end"}          },
        {"beside the board, at its corner",
         {.Board = "RY\nYR\n#Y\n", .Covers = {"C.\nC.\n..\n"}},
         {0, 0},
         {"bottom_right_right", "right", "top_right_right_end_at_corner"}     },
        {"beside the board, where it goes on",
         {.Board = "RY\nYR\n#Y\n", .Covers = {"C.\nC.\n..\n"}},
         {0, 1},
         {"bottom_right_right_end", "right", "top_right_right"}               },
        {"in the middle of the board",
         {.Board = "RYR\nYRY\nRYR\n", .Covers = {"...\n.C.\n...\n"}},
         {1, 1},
         {"bottom", "bottom_left_bend", "bottom_right_bend", "left", "right", "top", "top_left_bend",
          "top_right_bend"}                                                   },
    };
    for (const auto& [name, level, stick, parts] : cases) {
        SCOPED_TRACE(name);
        TestBoard board(level, TestBoard::Content::Shipped);
        EXPECT_EQ(ShownParts(board, stick), parts);
    }
}

TEST(CandyStick, KeepsWhatItHidesOutOfPlay)
{
    TestBoard board({.Board = "N\n"
                              "R\n"
                              "Y\n",
                     .Covers = {".\n"
                                "C\n"
                                "C\n"}},
                    TestBoard::Content::Shipped);
    const Item& hidden = *board.At({0, 1}).item;
    EXPECT_FALSE(hidden.object().IsActiveInTree());
    // Above this stick lies the other one and around it nothing else, so no side touches the board
    // and no corner has a piece to show.
    EXPECT_EQ(ShownParts(board, {0, 2}), Parts{});

    board.Get<Level>().PopFirstAvailable({0, 1}, board.Cause());
    board.Settle();
    EXPECT_TRUE(hidden.object().IsActiveInTree());
    // Only the cover is gone: the red piece was not popped along with it.
    EXPECT_EQ(board.Draw(), "N\n"
                            "R\n"
                            "Y\n");
    // The next one now lies at the edge of the board.
    EXPECT_EQ(ShownParts(board, {0, 2}).front(), "top");
    // Two sticks, less the one that was popped.
    EXPECT_EQ(board.Get<LevelGoalManager>().RemainingAmount(ItemId::CandyStick), 1);
}

} // namespace
} // namespace game
