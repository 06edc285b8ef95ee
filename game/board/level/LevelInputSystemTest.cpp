#include "board/level/LevelInputSystem.h"

#include "board/data/LevelStatusData.h"
#include "board/transactions/LevelHardLockData.h"
#include "board/transactions/LevelPhantomWallData.h"
#include "board/transactions/TransactionManager.h"
#include "testing/TestBoard.h"

#include <gtest/gtest.h>

namespace game {
namespace {

constexpr Vec2 Right{1, 0};
constexpr Vec2 Down{0, -1};

TEST(LevelInputSystem, WhatSwipesDo)
{
    const struct {
        const char* name;
        const char* board;
        const char* cover;
        GridIndex from;
        Vec2 direction;
        const char* after;
        int movesSpent;
    } cases[] = {
        {"a match",                                "RNRR\n", "....\n", {0, 0}, Right, "NNNN\n", 1},
        {"nothing comes of it",                    "RNRY\n", "....\n", {0, 0}, Right, "RNRY\n", 0},
        {"both match",
         "RYRR\n"
         "YRYY\n",                                           "....\n"
         "....\n",                                   {1, 0},
         Down,                                                                        "NrNN\n"
         "NrNN\n",                                                                1},
        {"into an empty cell",
         "XRX\n"
         "R.R\n",                                            "...\n"
         "...\n",                                     {1, 0},
         Down,                                                                        "NNN\n"
         "NNN\n",                                                                 1},
        {"a special item pops, whatever it meets", "rNYN\n", "....\n", {0, 0}, Right, "NNYN\n", 1},
        {"or if it is met",                        "NrYN\n", "....\n", {0, 0}, Right, "NNYN\n", 1},
        {"a box doesn't move",                     "RXRR\n", "....\n", {0, 0}, Right, "RXRR\n", 0},
        {"nor what is covered",                    "RNRR\n", "U...\n", {0, 0}, Right, "RNRR\n", 0},
        {"off the board",                          "RNRR\n", "....\n", {3, 0}, Right, "RNRR\n", 0},
    };
    for (const auto& [name, drawing, cover, from, direction, after, movesSpent] : cases) {
        SCOPED_TRACE(name);
        TestBoard board({.Board = drawing, .Covers = {cover}});
        board.Run();
        board.Get<LevelInputSystem>().Swipe(from, direction);
        board.Run();
        board.Settle();
        EXPECT_EQ(board.Draw(), after);
        EXPECT_EQ(board.Get<LevelStatusData>().SpentMoveCount(), movesSpent);
        // Nothing is left that would hold the next move.
        EXPECT_FALSE(board.Get<LevelInputSystem>().IsLocked());
        EXPECT_FALSE(board.Get<LevelPhantomWallData>().IsThereAnyPhantomWalls());
        EXPECT_FALSE(board.Get<LevelHardLockData>().IsLocked(from));
        EXPECT_TRUE(board.Get<LevelStatusData>().HasMoveExcludingUnresolved());
    }
}

TEST(LevelInputSystem, TapsPopSpecialItems)
{
    TestBoard board({.Board = "rYN\n", .Moves = 1});
    LevelInputSystem& input = board.Get<LevelInputSystem>();
    input.Tap({1, 0});
    EXPECT_EQ(board.Get<LevelStatusData>().MoveCount(), 1);
    input.Tap({0, 0});
    EXPECT_EQ(board.Get<LevelStatusData>().MoveCount(), 0);
    board.Run();
    board.Settle();
    EXPECT_EQ(board.Draw(), "NYN\n");
}

TEST(LevelInputSystem, TheLastMoveIsTakenOnce)
{
    // As long as a swap may still cost it, no other begins.
    TestBoard board({.Board = "RNRR\n"
                              "YNYY\n",
                     .Moves = 1});
    board.Run();
    board.Get<LevelInputSystem>().Swipe({0, 0}, Right);
    board.Run();
    board.Get<LevelInputSystem>().Swipe({0, 1}, Right);
    board.Run();
    board.Settle();
    EXPECT_EQ(board.Draw(), "NNNN\n"
                            "YNYY\n");
    EXPECT_EQ(board.Get<LevelStatusData>().SpentMoveCount(), 1);
}

} // namespace
} // namespace game
