/*
 * Checks the board queries on small drawn boards, in which Covers draws a layer on top of the
 * items.
 */
#include "specials/BoardItemInfo.h"

#include "board/data/LevelData.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(BoardItemInfo, FindsTheMostFrequentColorThatCanBePopped)
{
    // In the second case blue and red have two items each, and blue stands in the leftmost column.
    // In the last one the boxes hide both reds, so a single blue wins.
    const struct {
        const char* name;
        const char* board;
        const char* cover;
        ItemColor excluded;
        ItemColor color;
    } cases[] = {
        {"none",                                  "N.",    "..",    ItemColor::None, ItemColor::None},
        {"the leftmost wins",
         "NBR\n"
         "BRN\n",                                          "...\n"
         "...\n",                                  ItemColor::None, ItemColor::Blue},
        {"but more do more",                      "BRR\n", "...\n", ItemColor::None, ItemColor::Red },
        {"unless excluded",                       "BRR",   "...",   ItemColor::Red,  ItemColor::Blue},
        {"what lies under a box can't be popped", "BRR",   ".XX",   ItemColor::None, ItemColor::Blue},
    };
    for (const auto& [name, drawing, cover, excluded, color] : cases) {
        SCOPED_TRACE(name);
        TestBoard board({.Board = drawing, .Covers = {cover}});
        EXPECT_EQ(board.Get<BoardItemInfo>().GetMostFrequentColor(
                      [&](ItemColor candidate) { return candidate == excluded; }),
                  color);
    }
}

TEST(BoardItemInfo, FindsItemsThatNothingBlocks)
{
    TestBoard board({.Board = "Rtd\n"
                              "dB#\n",
                     .Covers = {"..U\n"
                                "...\n"}});
    const auto& info = board.Get<BoardItemInfo>();
    // The cover at {2, 0} lies on a discoball, so it takes no match item away.
    EXPECT_EQ(info.FindMatchItems(), (std::vector<GridIndex>{
                                         {0, 0},
                                         {1, 1}
    }));
    // The covered discoball is left out, and the TNT at {1, 0} is weaker than the discoball that
    // remains.
    EXPECT_EQ(info.FindStrongestSpecialItems(), (std::vector<GridIndex>{
                                                    {0, 1}
    }));

    EXPECT_EQ(info.GetIdleItemRatio(), 1);
    board.Get<LevelData>().GetRef({0, 0}).State = ItemState::Dropping;
    // Five cells are playable, and one of their items now drops: 4 / 5.
    EXPECT_EQ(info.GetIdleItemRatio(), 0.8f);
}

} // namespace
} // namespace game
