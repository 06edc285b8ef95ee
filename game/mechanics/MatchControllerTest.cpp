/*
 * Draws boards as text, lets MatchController search them and compares the matches as a second
 * drawing of the same size. FindMatches syncs LevelMatchData with the board and then searches,
 * while the tests that need a special state set it on LevelData or LevelMatchData between making
 * the board and searching. DrawMatches turns the result into letters, so one string shows both
 * which cells match and what they make. The tests cover the shapes, the items that are left out,
 * the wait for falling items and the choice of the root.
 */
#include "mechanics/MatchController.h"

#include "board/data/AutoMatchDisableData.h"
#include "board/data/LevelData.h"
#include "board/items/Item.h"
#include "board/level/Level.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

// The letter of what a match makes, in each of its cells; 3 where it only pops.
std::string DrawMatches(TestBoard& board, const std::vector<MatchInfo>& matches)
{
    // Taken only for its size and line breaks; the items in it are blanked before the matches go
    // in.
    std::string drawing = board.Draw();
    for (char& letter : drawing)
        letter = letter == '\n' ? '\n' : '.';
    // The line break counts as part of a row. For "NRR\nNRR\n" the width is 4, so cell {1, 1}
    // lands at 1 * 4 + 1 = 5.
    const std::size_t width = drawing.find('\n') + 1;
    // A later match overwrites the letter of an earlier one if both hold a cell.
    for (const MatchInfo& match : matches)
        for (const GridIndex& cell : match.MatchedGrids())
            drawing[static_cast<std::size_t>(cell.Y) * width + static_cast<std::size_t>(cell.X)] =
                match.IsPop() ? '3' : ToLetter(match.MatchType);
    return drawing;
}

// Syncs before each search. Tests that edit LevelMatchData by hand do the two steps themselves, so
// that no sync comes between their edits and the search.
std::string FindMatches(TestBoard& board)
{
    board.Get<LevelMatchData>().Initialize();
    return DrawMatches(board, board.Get<MatchController>().FindAll(MatchController::Growing::Awaited));
}

TEST(MatchController, WhatShapesMake)
{
    // In the expected drawings d is a discoball, t a TNT, r a rocket and h a helibomb. N is filler
    // that doesn't match: in the first case it stands three high in column 3 and still gives dots.
    const struct {
        const char* name;
        const char* board;
        const char* matches;
    } cases[] = {
        {"lines of three",
         "RRRNB\n"
         "NNYNB\n"
         "NNYNB\n",                                                      "333.3\n"
         "....3\n"
         "....3\n"                                                },
        {"four in a line",                                 "NRRRR\n",    ".rrrr\n"   },
        {"five in a line",                                 "RRRRR\n",    "ddddd\n"   },
        {"seven in a line",                                "NRRRRRRR\n", ".ddddddd\n"},
        {"a corner",
         "RNN\n"
         "RNN\n"
         "RRR\n",                                                        "t..\n"
         "t..\n"
         "ttt\n"                                                    },
        {"a cross",
         "NRN\n"
         "RRR\n"
         "NRN\n",                                                        ".t.\n"
         "ttt\n"
         ".t.\n"                                                    },
        {"five in a line take the line that crosses them",
         "NNRNN\n"
         "NNRNN\n"
         "RRRRR\n",                                                      "..d..\n"
         "..d..\n"
         "ddddd\n"                                                },
        {"crossing goes before four in a line",
         "RRRR\n"
         "NNNR\n"
         "NNNR\n",                                                       "tttt\n"
         "...t\n"
         "...t\n"                                                  },
        {"a square",
         "NRR\n"
         "NRR\n",                                                        ".hh\n"
         ".hh\n"                                                    },
        {"a square takes the rest of its lines",
         "RRR\n"
         "RRR\n",                                                        "hhh\n"
         "hhh\n"                                                    },
        {"four in a line take the square below them",
         "RRRR\n"
         "NNRR\n",                                                       "rrrr\n"
         "..rr\n"                                                  },
        {"two and a corner are nothing",
         "RRN\n"
         "NRR\n",                                                        "...\n"
         "...\n"                                                    },
    };
    for (const auto& [name, drawing, matches] : cases) {
        // Puts the name of the case into a failure message, as all cases share one expectation.
        SCOPED_TRACE(name);
        TestBoard board({.Board = drawing});
        EXPECT_EQ(FindMatches(board), matches);
    }
}

TEST(MatchController, WhoTakesPart)
{
    // Each row holds a line of three that could pop. The first four are each spoiled by one item
    // in column 0, in a different way, and the last is left alone to show that the search works.
    TestBoard board({.Board = "RRRN\n"
                              "YYYN\n"
                              "BBBN\n"
                              "GGGN\n"
                              "WWWN\n",
                     .Covers = {"U...\n"
                                "....\n"
                                "....\n"
                                "....\n"
                                "....\n"}});
    auto& levelData = board.Get<LevelData>();
    levelData.GetRef({0, 1}).State = ItemState::Swapping;
    levelData.GetRef({0, 2}).State = ItemState::Popping;
    // The ban goes by the pool instance of the item, not by its cell.
    board.Get<AutoMatchDisableData>().PoolInstanceIds.insert(board.At({0, 3}).item->PoolInstanceId());
    // Must come after the changes above, since the search reads LevelMatchData and not the board
    // itself.
    board.Get<LevelMatchData>().Initialize();
    EXPECT_EQ(DrawMatches(board, board.Get<MatchController>().FindAll(MatchController::Growing::Awaited)),
              "....\n"
              "....\n"
              "....\n"
              "....\n"
              "333.\n");

    // The item that a swipe brings along matches there.
    const MatchInfo* const match = board.Get<MatchController>().FindSingleMatchAt({0, 1});
    // Stops the test here on null, because the next line reads through the pointer.
    ASSERT_NE(match, nullptr);
    EXPECT_EQ(match->RootGrid, GridIndex(0, 1));
    // The same line of Y gives nothing from its middle, as the item there isn't the one being
    // swapped.
    EXPECT_EQ(board.Get<MatchController>().FindSingleMatchAt({1, 1}), nullptr);
}

TEST(MatchController, LinesWaitAMomentForWhatStillFalls)
{
    TestBoard board({.Board = "NRRRR\n"});
    board.Get<Level>().DeactivateGame();
    board.Run();
    auto& matchData = board.Get<LevelMatchData>();
    matchData.Initialize();
    const auto findMatches = [&] {
        return DrawMatches(board, board.Get<MatchController>().FindAll(MatchController::Growing::Awaited));
    };

    // Marks the fourth R as still on its way. The three at rest would make a pop, but with it they
    // make a rocket, so nothing is reported yet.
    matchData[{4, 0}].IsTargeted = true;
    EXPECT_EQ(findMatches(), ".....\n");
    board.Run(5);
    EXPECT_EQ(findMatches(), ".....\n");
    // Once the item has arrived, the whole line matches at once, without waiting any longer.
    matchData[{4, 0}].IsTargeted = false;
    EXPECT_EQ(findMatches(), ".rrrr\n");

    // Starts a second round in which the fourth item never arrives.
    matchData.Initialize();
    matchData[{4, 0}].IsTargeted = true;
    EXPECT_EQ(findMatches(), ".....\n");
    // Run(5) above was still within the wait, while Run(7) is past it, so the three at rest pop
    // without the fourth.
    board.Run(7);
    EXPECT_EQ(findMatches(), ".333.\n");
}

TEST(MatchController, MergesWhereTheLastItemLanded)
{
    TestBoard board({.Board = "NNNNN\n"
                              "NRRRR\n"});
    auto& matchData = board.Get<LevelMatchData>();
    matchData.Initialize();
    // Gives one cell in the middle of the four a stop frame of its own, which should make it the
    // root.
    matchData[{3, 1}].StoppedFrame = 7;
    EXPECT_EQ(board.Get<MatchController>().FindAll(MatchController::Growing::Awaited).at(0).RootGrid,
              GridIndex(3, 1));
}

} // namespace
} // namespace game
